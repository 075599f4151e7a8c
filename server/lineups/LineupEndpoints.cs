namespace Vantrel.Server;

/// <summary>The operations of the pages on which managers set their line-ups for matches of twenty overs.</summary>
sealed class LineupEndpoints : Endpoints
{
    /// <summary>
    /// If a match starts within this number of real seconds, the game opens the match page after saving the line-up.
    /// </summary>
    const int AboutToBegin = 60;

    public LineupEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetLineup).To(Show);
        Map(ApiHelper.GetAllianceMatchLineup).To(ShowForAlliance);
        Map(ApiHelper.GetDefaultLineup).To(Load);
        Map(ApiHelper.GetPlayerStatsForLineup).To(ShowFigures);
        Map(ApiHelper.GetPlayerLeagueRank).To(ShowRanks);
        Map(ApiHelper.AddPlayerToLineups).To(Include);
        Map(ApiHelper.SaveDefaultLineup).To((manager, lineup) => Save(manager, null, lineup));
        Map(ApiHelper.SaveLineup).To((manager, id, lineup) => Save(manager, Find(manager, id), lineup));
    }

    /// <param name="id">The match's ID, or -1 for the usual line-up.</param>
    LineupPage Show(Manager manager, int id)
    {
        var club = ClubOf(manager);
        var match = id == -1 ? null : Find(manager, id);
        var venue = new Match();
        World.Stadiums.SetGround(venue, club, match);
        var kept = World.Lineups.FindFor(club, match);
        var page = CreatePage(
            manager,
            club,
            match == null ? World.EligiblePlayersOf(club) : World.EligiblePlayersOf(club, match),
            venue,
            kept,
            match
        );
        var usual = match == null ? kept : World.Lineups.FindReusableFor(club, match);
        page.LineupType =
            usual != null && (kept == usual || World.Lineups.IsSameLineup(kept!, usual, match!)) ? usual.Type : "";
        if (match == null)
            return page;

        World.Notices.MarkRead(manager, PageNames.Lineup, id);
        var missed = World.MissingPlayers.FindFor(club, match);
        page.Advice = MissingPlayers.FormatAdvice(missed);
        page.MissingPlayerIds = missed.ConvertAll(pair => pair.Missed.Id);
        // by default, a line-up for a match outside the league is saved for that match alone. There are two exceptions
        // in the cups: if the manager has a line-up for cups, changes are saved for all cup matches; and if a better
        // player is missing from the usual line-up, changes are saved for all matches, so that he plays in all of them
        bool isMissedEverywhere = missed.Count > 0 && World.ClubMatches.KindOf(match).LineupType == Lineups.ForCups;
        bool isOneOff = match.LeagueId == 0 && usual?.Type != Lineups.ForCups && !isMissedEverywhere;
        page.IsForThisMatchAlone = usual != null && (isOneOff || page.LineupType == "");

        World.Preparations.OnLineupViewed(manager, match);
        var opponent = World.Clubs[match.OpponentOf(club.Id)];
        var others = World.AvailableOf(opponent, match);
        // the opponent's line-up is secret, so the page shows the most likely one
        var expected = AutoLineup.Choose(others, venue.PitchDetails, temper: opponent.Id);
        others = World.SideFor(manager, others);
        page.OpponentBattingOrder = AutoLineup.Batsmen(expected, others);
        page.OpponentBowlingOrder = AutoLineup.Bowlers(expected, others);
        page.OpponentPowerplayText = $"Powerplay: overs {expected.PowerplayOver} to {expected.PowerplayOver + 4}";
        var card = MatchCards.Create(match, World);
        var side = card.SidesOf(club.Id).Opponent;
        page.MatchType = card.Title;
        page.OpponentTeamName = side.Name;
        page.OpponentLogoUrl = side.Logo;
        page.OpponentShirtType = $"{opponent.ShirtType}";
        page.TimeLeftToSetLineup = World.Clock.SecondsTo(match.StartsAt);
        return page;
    }

    /// <summary>
    /// Shows the line-up for the alliance cup. Its opponents and grounds aren't known before a match begins.
    /// </summary>
    LineupPage ShowForAlliance(Manager manager, int dayId)
    {
        var club = ClubOf(manager);
        var venue = new Match { StadiumName = "Any ground" };
        Pitches.ApplyTo(venue, Pitches.Sporting);
        var page = CreatePage(
            manager,
            club,
            World.AllianceMatchDays.SquadOf(club, dayId),
            venue,
            World.Lineups.FindForAlliance(club)
        );
        page.LoadableLineupTypes[0] = Lineups.BestOn(dayId);
        return page;
    }

    /// <param name="venue">A match in which only the ground and the pitch are filled in.</param>
    /// <param name="kept">The saved line-up, or null if there is none.</param>
    /// <param name="match">The match for which the line-up is set, or null if it is used for several matches.</param>
    LineupPage CreatePage(
        Manager manager,
        Club club,
        List<Cricketer> players,
        Match venue,
        SavedLineup? kept,
        ClubMatch? match = null
    )
    {
        var squad = players.ConvertAll(player =>
            player.ClubId == club.Id ? World.CardFor(manager, player) : World.CardOf(player)
        );
        var pitch = venue.PitchDetails;
        var kinds = Lineups.Kinds.Where(kind => World.Lineups.Find(club, kind.Type) != null).ToList();
        var page = new LineupPage
        {
            Players = [.. squad.OrderByDescending(player => player.SkillIndex)],
            StudentName = World.Academy.MissingStudentName(players, club),
            StadiumName = venue.StadiumName,
            PitchType = venue.PitchType,
            BattingBoostPercentage = pitch.Batting - 100,
            SeamBoostPercentage = pitch.Seam - 100,
            SpinBoostPercentage = pitch.Spin - 100,
            PitchDescription = venue.PitchDescription,
            BatFirstOrder = World.Lineups.Of(kept, club, squad, pitch, match),
            BowlFirstOrder = World.Lineups.Of(kept, club, squad, pitch, match, batsSecond: true),
            DefaultLineupTypes = [.. Lineups.Kinds],
            LoadableLineupTypes = [Lineups.BestNow, .. kinds],
            CanLoadDefaultLineups = true,
            CanTryFormRefresh = World.FormRefreshes.HasTrial(manager),
            HasRefreshedForm = World.FormRefreshes.IsUsedUp(manager),
            CanSetBowlFirstLineup = true,
            CanSetAggressionOrder = true,
            CanSetBowlFirstAggression = true,
            CanChooseExtremeAggression = Reputations.LevelOf(manager) >= Aggression.ExtremesLevel,
        };
        AddPlan(page.BatFirstOrder, manager);
        return page;
    }

    /// <summary>
    /// Adds a plan for how boldly the side bats when it bats first, if the order has none. Batsmen can only decide for
    /// themselves in a chase. The plan is close to what they would do, so that nobody loses a match by setting a
    /// line-up.
    /// </summary>
    static void AddPlan(MatchOrder order, Manager manager)
    {
        if (order.GetAggressionValues().Exists(level => level >= 0))
            return;
        order.SetAggressionValues(
            AutoLineup.DefaultBattingPlan(hasExtremes: Reputations.LevelOf(manager) >= Aggression.ExtremesLevel)
        );
        if (AutoLineup.NeverSlogs(order))
            order.Toss = 1;
    }

    ClubMatch Find(Manager manager, int id) =>
        World.Matches.Find(id) is not { Status: MatchStatus.Future } match
            ? throw new Refusal("This match has begun, so your line-up can't be changed.")
        : !match.Has(manager.ClubId) ? throw new Refusal("Another club has taken your place in this match.")
        : World.ClubMatches.KindOf(match).HasLineups ? match
        : throw new Refusal("This team's trainer picks the side.");

    /// <summary>The league statistics of the manager's players for this season.</summary>
    SeasonFiguresData ShowFigures(Manager manager) =>
        new()
        {
            SeasonId = World.Leagues.Find(ClubOf(manager).LeagueId)?.Season ?? 0,
            Players =
            [
                .. World
                    .SquadOf(ClubOf(manager))
                    .Select(player => new PlayerSeasonFigures
                    {
                        PlayerId = player.Id,
                        Runs = player.SeasonRuns,
                        Average = player.SeasonAverage,
                        Wickets = player.SeasonWickets,
                        Economy = player.SeasonEconomy,
                    }),
            ],
        };

    /// <summary>
    /// The ranks of the manager's players in the league, and whether they have trained for the next match.
    /// </summary>
    LeagueRanksData ShowRanks(Manager manager)
    {
        var club = ClubOf(manager);
        var played = World.Leagues.Find(club.LeagueId) is { } league
            ? World.Statistics.Of(league, league.Season).ToList()
            : [];
        var batsmen = TopPlayers.ByRuns(played);
        var bowlers = TopPlayers.ByWickets(played);
        var next = World.Preparations.NextMatchOf(manager);
        var trained = next == null ? [] : World.Trainings.Of(club.Id, next.Id)?.Trained ?? [];
        return new()
        {
            PlayerRanks =
            [
                .. club.PlayerIds.Select(id => new PlayerLeagueRanks
                {
                    PlayerId = id,
                    BattingRank = RankIn(batsmen, id),
                    BowlingRank = RankIn(bowlers, id),
                    IsTrained = trained.Exists(one => one.PlayerId == id),
                }),
            ],
        };

        static string RankIn(List<Performance> best, int id) =>
            best.FindIndex(one => one.PlayerId == id) is >= 0 and int place ? $"{place + 1}" : "-";
    }

    DefaultLineupData Load(Manager manager, int matchId, string type)
    {
        var club = ClubOf(manager);
        var match = World.Matches.Find(matchId);
        var squad =
            match == null ? World.AvailableOf(club) : World.EligiblePlayersOf(club, match).ConvertAll(World.CardOf);
        var pitch = World.Stadiums.PitchOf(club, match);
        if (type.StartsWith(Lineups.BestNow.Type, StringComparison.Ordinal))
        {
            var best = int.TryParse(type[Lineups.BestNow.Type.Length..], out int day)
                ? AutoLineup.Choose(World.AllianceMatchDays.SquadOf(club, day).ConvertAll(World.CardOf))
                : AutoLineup.Choose(squad, pitch);
            var chase = best.Copy();
            AddPlan(best, manager);
            return new()
            {
                BatFirstOrder = best,
                BowlFirstOrder = chase,
                LineupType = type,
            };
        }
        var kept = World.Lineups.Find(club, type) ?? throw new Refusal("You have no such line-up.");
        return new()
        {
            BatFirstOrder = World.Lineups.Of(kept, club, squad, pitch, match),
            BowlFirstOrder = World.Lineups.Of(kept, club, squad, pitch, match, batsSecond: true),
            LineupType = type,
        };
    }

    ApiResponse Include(Manager manager, int playerId)
    {
        var club = ClubOf(manager);
        if (!club.PlayerIds.Contains(playerId))
            throw new Refusal("He doesn't play for us any more.");
        World.MissingPlayers.Include(club, World.Cricketers[playerId]);
        return new() { Message = $"{World.Cricketers[playerId].Name} will play from the next match." };
    }

    SaveLineupResponse Save(Manager manager, ClubMatch? match, LineupForm lineup)
    {
        var club = ClubOf(manager);
        var first = Lineups.Limit(lineup.BatFirstOrder);
        var second = Lineups.Limit(lineup.BowlFirstOrder);
        string type = lineup.DefaultType;
        int before = World.Preparations.OddsOfNextMatch(manager).Now;
        if (match != null)
            World.Lineups.Save(club, match.Id, "", first, second, World.EligiblePlayersOf(club, match));
        if (lineup.AllianceMatchDayId is > 0 and var day)
            World.Lineups.Save(
                club,
                0,
                Lineups.ForAllianceCup,
                first,
                second,
                World.AllianceMatchDays.SquadOf(club, day)
            );
        else if (match == null || lineup.IsDefault)
        {
            if (!Array.Exists(Lineups.Kinds, kind => kind.Type == type))
                type = Lineups.Usual;
            if (type != Lineups.Usual && !World.IsMember(manager))
                throw new Refusal(Refusals.MembersHaveMorePlans);
            if (match == null)
                World.Lineups.Save(club, 0, type, first, second);
            else
                World.Lineups.SaveForAll(club, type, first, second, match);
            if (type != Lineups.ForCups)
                World.Preparations.OnDefaultLineupSaved(manager);
        }
        // setting a line-up for the alliance cup doesn't count as preparing for a league match
        if (lineup.AllianceMatchDayId is not > 0)
            World.Actions.Record(manager, Actions.SetLineup);
        var answer = World.Preparations.AddBarTo(
            new SaveLineupResponse
            {
                IsBeforeFirstMatch = World.Preparations.IsBeforeFirstMatch(manager),
                IsMatchAboutToBegin = match != null && World.Clock.SecondsTo(match.StartsAt) <= AboutToBegin,
            },
            manager
        );
        // the new line-up has already been saved, so AddBarTo can't find out the earlier odds: use those from before
        // saving
        answer.OddsOfWinningBeforeTheAction = before;
        return answer;
    }
}
