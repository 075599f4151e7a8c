namespace Vantrel.Server;

sealed class FantasyEndpoints : Endpoints
{
    /// <summary>
    /// How many managers a ranking shows: at its top, and directly above and below a manager who is further down.
    /// </summary>
    const int Best = 10;
    const int Close = 2;

    readonly FantasyLeague league;

    public FantasyEndpoints(World world)
        : base(world)
    {
        league = world.FantasyLeague;
        Map(ApiHelper.GetFantasyMatchDays).To(ShowDays);
        Map(ApiHelper.GetFantasyMatches).To(ShowMatches);
        Map(ApiHelper.GetFantasySquad).To((manager, day) => ShowSquad(manager, Find(day)));
        Map(ApiHelper.GetFantasyLeagueTeamPlayers).To(ShowClub);
        Map(ApiHelper.ChooseFantasyPlayers)
            .To(
                (manager, id, players) =>
                {
                    league.ChoosePlayers(manager, Find(id), players);
                    return new()
                    {
                        Message = players.Count switch
                        {
                            0 => "You haven't chosen anybody for this match day.",
                            LineupRules.Eleven => "Your eleven is ready!",
                            _ =>
                                $"You've chosen {players.Count} of {LineupRules.Eleven} players. A full eleven wins more points!",
                        },
                    };
                }
            );
        Map(ApiHelper.SelectFantasyLeagueCaptain)
            .To(
                (manager, id, player) =>
                    RespondAfter(() => league.AppointCaptain(manager, Find(id), player), "His points count twice.")
            );
        Map(ApiHelper.JoinFantasyGroup)
            .To(
                (manager, id) =>
                    RespondAfter(
                        () => World.FantasyPrizes.Join(manager, Find(id)),
                        "You're now playing for Glintcoins. See the rankings for your group."
                    )
            );
        Map(ApiHelper.GetFantasyLeagueLeaderboardData).To((manager, id) => ShowBoards(manager, Find(id)));
    }

    FantasyDay Find(int id) =>
        World.FantasyDays.Find(id) ?? throw new Refusal("This match day is no longer available.");

    FantasyLeagueData ShowDays(Manager manager)
    {
        World.Popups.MarkDiscovered(manager, PopupKind.FantasyLeague);
        World.Notices.MarkRead(manager, PageNames.FantasyLeague);
        var days = league.Days;
        return new()
        {
            MatchDayIds = days.ConvertAll(day => day.Id),
            MatchDayNames = days.ConvertAll(league.NameOf),
            DaysBegun = days.Count(day => !league.IsOpen(day)),
            EntryFee = FantasyPrizes.Fee,
            EntryFeeText =
                $"{FantasyPrizes.Fee} Glintcoins for this match day, in a group of at most {FantasyPrizes.PeoplePerGroup + FantasyPrizes.ComputersPerGroup}. "
                + FantasyPrizes.PrizesText,
            Rules = FantasyManual.PointRules,
            ShowWelcome =
                days.Count > 0 && league.IsOpen(days[^1]) && !days.Exists(day => league.Of(manager, day) != null),
            TimeToNextCup = league.HasMoreDays ? 0 : World.Clock.SecondsTo(league.NextCup.DrawnAt),
        };
    }

    FantasyLeagueMatchDayData ShowMatches(Manager manager, int id)
    {
        var day = Find(id);
        var own = ClubOf(manager);
        var matches = World.TiesIn[(day.CupId, day.Round)].SelectMany(tie => World.MatchesOfTie[tie.Id]);
        return new()
        {
            Matches = [.. matches.Select(match => MatchCards.CreateFor(own, match, World))],
            Teams = [BestPlayersCard(), .. league.ClubsOf(day).Select(Card)],
        };
    }

    /// <summary>
    /// An extra entry in the list of clubs, which leads to the best players of all clubs. It saves managers from
    /// looking through each club.
    /// </summary>
    static FantasyLeagueTeam BestPlayersCard() => new() { Name = "The best players" };

    static FantasyLeagueTeam Card(Club club) =>
        new()
        {
            Id = club.Id,
            Name = club.Name,
            ClubLogoUrl = club.Logo,
        };

    FantasyLeagueSquadPlayersData ShowSquad(Manager manager, FantasyDay day)
    {
        var squad = league.Of(manager, day) ?? new();
        var livePoints = league.LivePointsOf(day);
        return new()
        {
            Players = squad.Players.ConvertAll(one => new FantasyLeaguePlayer
            {
                Id = one.PlayerId,
                Role = TypeOf(one.IsBatsman),
                PointsAchieved = squad.PointsOf(one, livePoints),
                Player = World.Cricketers.Find(one.PlayerId) is { } player
                    ? World.CardFor(manager, player)
                    : new() { Id = one.PlayerId, Name = one.Name },
            }),
            ProposedPlayers =
                league.IsOpen(day) && squad.Players.Count == 0
                    ? league.PlayersFromLastEleven(manager, day).ConvertAll(player => Card(manager, player))
                    : [],
            CaptainId = squad.CaptainId,
            RankText = league.IsOpen(day) ? "" : FantasyLeague.FormatRank(league.Ranking(day), manager.Id),
            CanChangeTeam = league.IsOpen(day),
            CanPlayForGlintcoins = league.IsOpen(day) && squad.Group == 0,
        };
    }

    static string TypeOf(bool bats) => bats ? PlayerRole.Batsman : PlayerRole.Bowler;

    FantasyLeagueTeam ShowClub(Manager manager, int clubId, int dayId)
    {
        var day = Find(dayId);
        var (card, players) =
            clubId == 0 ? (BestPlayersCard(), league.BestOf(day))
            : league.ClubsOf(day).Find(club => club.Id == clubId) is { } club ? (Card(club), league.PlayersOf(club))
            : throw new Refusal("This club isn't playing on this match day.");
        card.Players = players.ConvertAll(player => Card(manager, player));
        return card;
    }

    FantasyLeaguePlayer Card(Manager manager, Cricketer player) =>
        new()
        {
            Id = player.Id,
            Role = TypeOf(FantasyLeague.IsBatsman(player)),
            Player = World.CardFor(manager, player),
        };

    FantasyLeaderboardsData ShowBoards(Manager manager, FantasyDay day)
    {
        World.Notices.MarkRead(manager, PageNames.FantasyDay, day.Id);
        var squad = league.Of(manager, day) ?? new();
        return new()
        {
            MatchDayLeaderboard = Board("Match day", league.IsOpen(day) ? [] : league.Ranking(day)),
            CupLeaderboard = Board("World cup", league.Ranking(World.Cups[day.CupId])),
            GroupLeaderboard = Board("Your group", squad.Group == 0 ? [] : league.Ranking(day, squad.Group)),
            GlintcoinsWon = Won(squad.Glintcoins),
            ReputationWon = Won(squad.Reputation),
            PrizeNote = $"The day's best {FantasyPrizes.WinnerCount} win reputation",
        };

        static string Won(int amount) => amount == 0 ? "" : Format.Number(amount);

        FantasyLeaderboard Board(string title, List<FantasyRank> ranking)
        {
            int rank = ranking.FindIndex(one => one.ManagerId == manager.Id) + 1;
            return new()
            {
                LeaderboardTitle = title,
                UserRank = rank,
                Leaders = [.. ranking.Take(Best).Select(Row)],
                Neighbours = rank <= Best ? [] : [.. ranking.Around(rank, Close).Select(Row)],
            };
        }

        LeaderboardEntry Row(FantasyRank one) =>
            new()
            {
                User = TeamCards.Create(World.Clubs[World.Managers[one.ManagerId].ClubId], World).User,
                Points = one.Points,
            };
    }
}
