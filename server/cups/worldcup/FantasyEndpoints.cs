namespace Vantrel.Server;

sealed class FantasyEndpoints : Endpoints
{
    /// <summary>The number of managers shown at the top of a ranking, and above and below a manager who isn't among them.</summary>
    const int Best = 10, Close = 2;

    readonly FantasyLeague league;

    public FantasyEndpoints(World world) : base(world)
    {
        league = world.FantasyLeague;
        Map(ApiHelper.GetMatchDays).To(ShowDays);
        Map(ApiHelper.GetFantasyLeagueMatchesListDataForMatchDay).To(ShowMatches);
        Map(ApiHelper.GetCurrentUserFantasyLeagueSquadPlayers).To((manager, day) => ShowSquad(manager, Find(day)));
        Map(ApiHelper.GetFantasyLeagueTeamPlayers).To(ShowClub);
        Map(ApiHelper.CreateFantasyLeagueUserTeam).To((manager, id, players) =>
        {
            league.Choose(manager, Find(id), players);
            return new()
            {
                Message = players.Count switch
                {
                    0 => "You have no eleven for this match day.",
                    LineupRules.Eleven => "Your eleven is ready!",
                    _ => $"You have chosen {players.Count} of {LineupRules.Eleven}. More can win you more points!",
                },
            };
        });
        Map(ApiHelper.SelectFantasyLeagueCaptain).To((manager, id, player) =>
            RespondAfter(() => league.Appoint(manager, Find(id), player), "His points count twice."));
        Map(ApiHelper.AddUserToGroup).To((manager, id) =>
            RespondAfter(() => World.FantasyPrizes.Join(manager, Find(id)), "You're playing for Glintcoins. Your group is in the rankings."));
        Map(ApiHelper.GetFantasyLeagueLeaderboardData).To((manager, id) => ShowBoards(manager, Find(id)));
    }

    FantasyDay Find(int id) => World.FantasyDays.Find(id) ?? throw new Refusal("This match day is long gone.");

    FantasyLeagueData ShowDays(Manager manager)
    {
        World.Popups.MarkDiscovered(manager, PopupKind.FantasyLeague);
        World.Notices.MarkRead(manager, PageNames.FantasyLeague);
        var days = league.Days;
        return new()
        {
            MatchDaysId = days.ConvertAll(day => day.Id), MatchDaysName = days.ConvertAll(league.NameOf), DaysBegun = days.Count(day => !league.IsOpen(day)),
            BetCreditsAmount = FantasyPrizes.Fee,
            BetCreditsMessage =
                $"{FantasyPrizes.Fee} Glintcoins for this match day, in a group of at most {FantasyPrizes.PeoplePerGroup + FantasyPrizes.ComputersPerGroup}. "
                + FantasyPrizes.PrizesText,
            Rules = FantasyManual.PointRules,
            ShowPopup = days.Count > 0 && league.IsOpen(days[^1]) && !days.Exists(day => league.Of(manager, day) != null),
            TimeToNextCup = league.HasMoreDays ? 0 : World.Clock.SecondsTo(league.NextCup.DrawnAt),
        };
    }

    FantasyLeagueMatchDayData ShowMatches(Manager manager, int id)
    {
        var (day, own) = (Find(id), ClubOf(manager));
        var matches = World.TiesIn[(day.CupId, day.Round)].SelectMany(tie => World.MatchesOfTie[tie.Id]);
        return new()
        {
            MatchesList = [.. matches.Select(match => MatchCards.CreateFor(own, match, World))],
            ParticipatingTeamList = [BestPlayersCard(), .. league.ClubsOf(day).Select(Card)],
        };
    }

    /// <summary>The list of the best players, so that managers don't have to look through all clubs.</summary>
    static FantasyLeagueTeamData BestPlayersCard() => new() { Value = "The best players" };

    static FantasyLeagueTeamData Card(Club club) => new() { Id = club.Id, Value = club.Name, ClubLogoUrl = club.Logo };

    FantasyLeagueSquadPlayersData ShowSquad(Manager manager, FantasyDay day)
    {
        var (squad, livePoints) = (league.Of(manager, day) ?? new(), league.LivePointsOf(day));
        return new()
        {
            PlayersList = squad.Players.ConvertAll(one => new FantasyLeaguePlayer
            {
                Id = one.PlayerId, PlayerType = TypeOf(one.Bats), PointsAchieved = squad.PointsOf(one, livePoints),
                Player = World.Cricketers.Find(one.PlayerId) is { } player ? World.CardFor(manager, player) : new() { Id = one.PlayerId, Name = one.Name },
            }),
            Proposed = league.IsOpen(day)
                && squad.Players.Count == 0 ? league.PlayersFromLastEleven(manager, day).ConvertAll(player => Card(manager, player)) : [],
            CaptainId = squad.CaptainId, Place = league.IsOpen(day) ? "" : FantasyLeague.FormatRank(league.Ranking(day), manager.Id),
            ShowCreateFantasyTeam = league.IsOpen(day), ShowBuyCreditsButton = league.IsOpen(day) && squad.Group == 0,
        };
    }

    static string TypeOf(bool bats) => bats ? PlayerRole.Batsman : PlayerRole.Bowler;

    FantasyLeagueTeamData ShowClub(Manager manager, int clubId, int dayId)
    {
        var day = Find(dayId);
        var (card, players) = clubId == 0 ? (BestPlayersCard(), league.BestOf(day))
            : league.ClubsOf(day).Find(club => club.Id == clubId) is { } club ? (Card(club), league.PlayersOf(club))
            : throw new Refusal("This club isn't playing this match day.");
        card.FantasyTeamPlayers = players.ConvertAll(player => Card(manager, player));
        return card;
    }

    FantasyLeaguePlayer Card(Manager manager, Cricketer player) =>
        new() { Id = player.Id, PlayerType = TypeOf(FantasyLeague.IsBatsman(player)), Player = World.CardFor(manager, player) };

    FantasyLeagueLeaderboard ShowBoards(Manager manager, FantasyDay day)
    {
        World.Notices.MarkRead(manager, PageNames.FantasyDay, day.Id);
        var squad = league.Of(manager, day) ?? new();
        return new()
        {
            Leaderboard1 = Board("Match day", league.IsOpen(day) ? [] : league.Ranking(day)),
            Leaderboard2 = Board("World cup", league.Ranking(World.Cups[day.CupId])),
            Leaderboard3 = Board("Your group", squad.Group == 0 ? [] : league.Ranking(day, squad.Group)),
            CreditsWon = Won(squad.Glintcoins), MrpWon = Won(squad.Reputation),
            PrizeNote = $"The day's best {FantasyPrizes.WinnerCount} win reputation",
        };

        static string Won(int amount) => amount == 0 ? "" : Format.Number(amount);

        FantasyLeagueLeaderboardData Board(string title, List<FantasyRank> ranking)
        {
            int rank = ranking.FindIndex(one => one.ManagerId == manager.Id) + 1;
            return new()
            {
                LeaderboardTitle = title, CurrentUserRank = rank, Leaderboard = [.. ranking.Take(Best).Select(Row)],
                MembersClose = rank <= Best ? [] : [.. ranking.Around(rank, Close).Select(Row)],
            };
        }

        GreenLeaderboard Row(FantasyRank one) =>
            new() { User = TeamCards.Create(World.Clubs[World.Managers[one.ManagerId].ClubId], World).User, Points = one.Points };
    }
}
