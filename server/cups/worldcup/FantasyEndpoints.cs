/*
 * Answers the requests of the fantasy league's pages. The constructor maps each API call to a
 * method here, which turns IDs into objects, leaves rules and scoring to FantasyLeague and
 * FantasyPrizes, and packs the result for the page. Requests about a match day pass through Find
 * first, so a day that is gone ends in a refusal before anything is read or changed. Choosing
 * players, appointing a captain and joining a group change squads; the other requests only mark
 * notices or popups as seen.
 */
namespace Vantrel.Server;

/// <summary>Endpoints for the pages of the <see cref="FantasyLeague"/>.</summary>
sealed class FantasyEndpoints : Endpoints
{
    /// <summary>
    /// How many managers a ranking shows: at its top, and directly above and below a manager who is further down.
    /// </summary>
    const int LeaderCount = 10;
    const int NeighboursPerSide = 2;

    readonly FantasyLeague league;

    public FantasyEndpoints(World world)
        : base(world)
    {
        league = world.FantasyLeague;
        Map(ApiHelper.GetFantasyMatchDays).To(OpenPage);
        Map(ApiHelper.GetFantasyMatches).To(ShowMatches);
        Map(ApiHelper.GetFantasySquad).To(ShowSquad);
        Map(ApiHelper.GetFantasyLeagueTeamPlayers).To(ShowClub);
        Map(ApiHelper.ChooseFantasyPlayers).To(ChoosePlayers);
        Map(ApiHelper.SelectFantasyLeagueCaptain).To(AppointCaptain);
        Map(ApiHelper.JoinFantasyGroup).To(JoinGroup);
        Map(ApiHelper.GetFantasyLeagueLeaderboardData).To(OpenLeaderboards);
    }

    /// <summary>
    /// Days of earlier cups are deleted when a new cup begins, so a page left open can still send
    /// the ID of a day that no longer exists.
    /// </summary>
    FantasyDay Find(int id) =>
        World.FantasyDays.Find(id) ?? throw new Refusal("This match day is no longer available.");

    FantasyLeagueData OpenPage(Manager manager)
    {
        // Opening the page settles both the popup that introduces the league and the notice that a
        // new cup is starting.
        World.Popups.MarkDiscovered(manager, PopupKind.FantasyLeague);
        World.Notices.MarkRead(manager, PageNames.FantasyLeague);
        return CreatePage(manager);
    }

    /// <summary>Lists the match days of the world cup, and explains how to take part.</summary>
    FantasyLeagueData CreatePage(Manager manager)
    {
        // Days is worked out anew on each access, so one list serves the whole page. IDs and names
        // must keep the same order, because they are matched by index.
        var days = league.Days;
        // A stored squad counts even without players, for example after only joining a group.
        bool hasTakenPart = days.Exists(day => league.SquadOf(manager, day) != null);
        // The count is checked before days[^1], which would fail on the empty list before the
        // first draw. With three days planned and two begun, DaysBegun is 2, which is also the
        // index of the open day.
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
            ShowWelcome = days.Count > 0 && league.IsOpen(days[^1]) && !hasTakenPart,
            TimeToNextCup = league.HasMoreDays ? 0 : World.Clock.SecondsTo(league.NextCup.DrawnAt),
        };
    }

    FantasyLeagueMatchDayData ShowMatches(Manager manager, int id)
    {
        var day = Find(id);
        var club = ClubOf(manager);
        // A match day knows only its cup and round, so its matches are reached through the ties of
        // that round.
        var matches = World.TiesIn[(day.CupId, day.Round)].SelectMany(tie => World.MatchesOfTie[tie.Id]);
        return new()
        {
            Matches = [.. matches.Select(match => MatchCards.CreateFor(club, match, World))],
            Teams = [CreateBestPlayersCard(), .. league.ClubsOf(day).Select(CreateCard)],
        };
    }

    /// <summary>
    /// An extra entry in the list of clubs, which leads to the best players of all clubs. It saves managers from
    /// looking through each club.
    /// </summary>
    static FantasyLeagueTeam CreateBestPlayersCard() => new() { Name = "The best players" };

    /// <summary>
    /// Leaves Players unset for the list of clubs; ShowClub fills them in for the one club that is
    /// opened.
    /// </summary>
    static FantasyLeagueTeam CreateCard(Club club) =>
        new()
        {
            Id = club.Id,
            Name = club.Name,
            ClubLogoUrl = club.Logo,
        };

    /// <summary>
    /// Shows a manager's eleven for a match day. It can be changed until the day begins, and then shows its points.
    /// </summary>
    FantasyLeagueSquadPlayersData ShowSquad(Manager manager, int dayId)
    {
        var day = Find(dayId);
        var squad = league.SquadOf(manager, day) ?? new();
        // Empty before the day begins and after it is over. In between, it covers matches in
        // progress, while RecordPoints has stored those of finished matches in the picks.
        var livePoints = league.LivePointsOf(day);
        // Role and name come from the pick as saved, so a player who has left the game still
        // appears, and one whose role has changed keeps the role he was chosen for.
        var page = new FantasyLeagueSquadPlayersData
        {
            Players = squad.Players.ConvertAll(pick => new FantasyLeaguePlayer
            {
                Id = pick.PlayerId,
                Role = RoleOf(pick.IsBatsman),
                PointsAchieved = squad.PointsOf(pick, livePoints),
                Player = World.Cricketers.Find(pick.PlayerId) is { } player
                    ? World.CardFor(manager, player)
                    : new() { Id = pick.PlayerId, Name = pick.Name },
            }),
            CaptainId = squad.CaptainId,
        };
        if (league.IsOpen(day))
        {
            page.CanChangeTeam = true;
            // Groups are numbered from 1, so 0 means that the manager hasn't joined one.
            bool isPlayingForGlintcoins = squad.Group != 0;
            page.CanPlayForGlintcoins = !isPlayingForGlintcoins;
            // Proposals aren't saved until the manager sends them to ChoosePlayers. Players whose
            // role has changed since the last eleven are left out, too.
            var proposedPlayers = squad.Players.Count == 0 ? league.PlayersFromLastEleven(manager, day) : [];
            page.ProposedPlayers = proposedPlayers.ConvertAll(player => CreateCard(manager, player));
        }
        else
            page.RankText = FantasyLeague.FormatRank(league.RankSquads(day), manager.Id);
        return page;
    }

    static string RoleOf(bool isBatsman) => isBatsman ? PlayerRole.Batsman : PlayerRole.Bowler;

    /// <param name="clubId">0 for the best players of all clubs.</param>
    FantasyLeagueTeam ShowClub(Manager manager, int clubId, int dayId)
    {
        var day = Find(dayId);
        FantasyLeagueTeam card;
        List<Cricketer> players;
        // The card of the best players has no ID of its own, so 0 must never belong to a real
        // club.
        if (clubId == 0)
        {
            card = CreateBestPlayersCard();
            players = league.BestOf(day);
        }
        else
        {
            // Searches only the day's clubs, since ChoosePlayers would refuse players of others.
            var club = league.ClubsOf(day).Find(club => club.Id == clubId)
                ?? throw new Refusal("This club isn't playing on this match day.");
            card = CreateCard(club);
            players = league.PlayersOf(club);
        }
        card.Players = players.ConvertAll(player => CreateCard(manager, player));
        return card;
    }

    FantasyLeaguePlayer CreateCard(Manager manager, Cricketer player) =>
        new()
        {
            Id = player.Id,
            Role = RoleOf(FantasyLeague.IsBatsman(player)),
            Player = World.CardFor(manager, player),
        };

    ApiResponse ChoosePlayers(Manager manager, int dayId, List<int> playerIds)
    {
        // Replaces the whole eleven, so an empty list clears it. A refusal for a begun day, an
        // absent player or too many of one role skips the message below.
        league.ChoosePlayers(manager, Find(dayId), playerIds);
        return new()
        {
            Message = playerIds.Count switch
            {
                0 => "You haven't chosen anybody for this match day.",
                LineupRules.Eleven => "Your eleven is ready!",
                _ =>
                    $"You've chosen {playerIds.Count} of {LineupRules.Eleven} players. A full eleven wins more points!",
            },
        };
    }

    /// <summary>
    /// The player must already be in the saved eleven, so ChoosePlayers comes first. Saving again
    /// keeps this captain as long as he is still chosen.
    /// </summary>
    ApiResponse AppointCaptain(Manager manager, int dayId, int playerId)
    {
        league.AppointCaptain(manager, Find(dayId), playerId);
        return new() { Message = "His points count twice." };
    }

    /// <summary>
    /// The fee is due at once, even without an eleven. Managers who still have no players when the
    /// day is paid out get it back.
    /// </summary>
    ApiResponse JoinGroup(Manager manager, int dayId)
    {
        World.FantasyPrizes.Join(manager, Find(dayId));
        return new() { Message = "You're now playing for Glintcoins. See the rankings for your group." };
    }

    FantasyLeaderboardsData OpenLeaderboards(Manager manager, int dayId)
    {
        var day = Find(dayId);
        // Uses the same page name and day ID as the notice of the day's result, so results of
        // other days stay unread.
        World.Notices.MarkRead(manager, PageNames.FantasyDay, day.Id);
        return CreateLeaderboards(manager, day);
    }

    /// <summary>Ranks the managers on a match day, in the whole cup, and in the manager's group.</summary>
    FantasyLeaderboardsData CreateLeaderboards(Manager manager, FantasyDay day)
    {
        var squad = league.SquadOf(manager, day) ?? new();
        // Stays empty while the day is open, although RankSquads would already list everybody with
        // an eleven.
        var dayRanking = league.IsOpen(day) ? [] : league.RankSquads(day);
        var cupRanking = league.RankSquads(World.Cups[day.CupId]);
        // Shown even before the day begins, so that members can see who they are up against.
        var groupRanking = squad.Group == 0 ? [] : league.RankSquads(day, squad.Group);
        return new()
        {
            MatchDayLeaderboard = CreateLeaderboard("Match day", dayRanking, manager),
            CupLeaderboard = CreateLeaderboard("World cup", cupRanking, manager),
            GroupLeaderboard = CreateLeaderboard("Your group", groupRanking, manager),
            GlintcoinsWon = FormatPrize(squad.Glintcoins),
            ReputationWon = FormatPrize(squad.Reputation),
            PrizeNote = $"The day's best {FantasyPrizes.WinnerCount} win reputation",
        };

        // Amounts stay 0 until the day's last match is over and prizes are paid. In a group of
        // ten, the winner then gets 5 * 10 / 2 = 25 Glintcoins, and the second 50 / 4 = 12,
        // rounded down.
        static string FormatPrize(int amount) => amount == 0 ? "" : Format.Number(amount);
    }

    FantasyLeaderboard CreateLeaderboard(string title, List<FantasyRank> ranking, Manager manager)
    {
        // FindIndex gives -1 for a manager who isn't ranked, which becomes rank 0; index 13
        // becomes rank 14.
        int rank = ranking.FindIndex(row => row.ManagerId == manager.Id) + 1;
        // Ranks 1 to 10 are among the leaders already, and rank 0 has no neighbours.
        var neighbours = rank <= LeaderCount ? [] : ranking.Around(rank, NeighboursPerSide);
        return new()
        {
            LeaderboardTitle = title,
            UserRank = rank,
            Leaders = [.. ranking.Take(LeaderCount).Select(CreateRow)],
            Neighbours = [.. neighbours.Select(CreateRow)],
        };
    }

    LeaderboardEntry CreateRow(FantasyRank row) =>
        new()
        {
            User = TeamCards.Create(World.Clubs[World.Managers[row.ManagerId].ClubId], World).User,
            Points = row.Points,
        };
}
