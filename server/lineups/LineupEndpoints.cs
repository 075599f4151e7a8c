namespace Vantrel.Server;

/// <summary>The operations of the pages on which managers set their line-ups for matches of twenty overs.</summary>
sealed class LineupEndpoints : Endpoints
{
    /// <summary>
    /// If a match starts within this number of real seconds, the game opens the match page after saving the line-up.
    /// </summary>
    const int AboutToBegin = 60;

    /// <summary>Requested instead of a match's ID to get the usual line-up.</summary>
    const int NoMatch = -1;

    public LineupEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetLineup)
            .To((manager, id) => id == NoMatch ? ShowUsual(manager) : OpenForMatch(manager, Find(manager, id)));
        Map(ApiHelper.GetAllianceMatchLineup).To(ShowForAlliance);
        Map(ApiHelper.GetDefaultLineup).To(Load);
        Map(ApiHelper.GetPlayerStatsForLineup).To(ShowFigures);
        Map(ApiHelper.GetPlayerLeagueRank).To(ShowRanks);
        Map(ApiHelper.AddPlayerToLineups).To(IncludePlayer);
        Map(ApiHelper.SaveDefaultLineup).To((manager, form) => Save(manager, null, form));
        Map(ApiHelper.SaveLineup).To((manager, id, form) => Save(manager, Find(manager, id), form));
    }

    LineupPage ShowUsual(Manager manager)
    {
        var club = ClubOf(manager);
        var venue = new Match();
        World.Stadiums.SetGround(venue, club, null);
        var lineup = World.Lineups.Find(club, Lineups.Usual);
        var page = CreatePage(manager, club, World.EligiblePlayersOf(club), venue, lineup);
        page.LineupType = lineup?.Type ?? "";
        return page;
    }

    LineupPage OpenForMatch(Manager manager, ClubMatch match)
    {
        var page = CreatePageFor(match, manager);
        World.Notices.MarkRead(manager, PageNames.Lineup, match.Id);
        World.MissingPlayers.PassOver(page.MissingPlayerIds, ClubOf(manager), match);
        World.Preparations.OnLineupViewed(manager, match);
        return page;
    }

    /// <summary>Shows a manager's line-up for a match, who should be in it, and the opponent's probable one.</summary>
    LineupPage CreatePageFor(ClubMatch match, Manager manager)
    {
        var club = ClubOf(manager);
        var venue = new Match();
        World.Stadiums.SetGround(venue, club, match);
        var lineup = World.Lineups.FindFor(club, match);
        var page = CreatePage(manager, club, World.EligiblePlayersOf(club, match), venue, lineup, match);
        var missed = World.MissingPlayers.FindFor(club, match);
        page.Advice = MissingPlayers.FormatAdvice(missed);
        page.MissingPlayerIds = missed.ConvertAll(pair => pair.Missed.Id);
        // the match may have a line-up of its own. The reusable one is what it would have without that
        if (lineup != null && World.Lineups.FindReusableFor(club, match) is { } reusable)
            AddScope(page, match, lineup, reusable, isPlayerMissing: missed.Count > 0);
        AddOpponent(page, manager, match, venue.PitchDetails);
        page.TimeLeftToSetLineup = World.Clock.SecondsTo(match.StartsAt);
        return page;
    }

    /// <summary>
    /// Adds whether the line-up for a match is also used for others, and whether changes are saved for this match alone.
    /// </summary>
    /// <param name="reusable">The saved line-up that the match would have without one of its own.</param>
    /// <param name="isPlayerMissing">Whether a player would improve the reusable line-up.</param>
    void AddScope(LineupPage page, ClubMatch match, SavedLineup lineup, SavedLineup reusable, bool isPlayerMissing)
    {
        bool isReusableUsed = lineup == reusable || World.Lineups.IsSameLineup(lineup, reusable, match);
        if (isReusableUsed)
            page.LineupType = reusable.Type;
        // by default, a line-up for a match outside the league is saved for that match alone. There are two exceptions
        // in the cups: if the manager has a line-up for cups, changes are saved for all cup matches; and if a better
        // player is missing from the usual line-up, changes are saved for all matches, so that he plays in all of them
        bool isMissedEverywhere = isPlayerMissing && World.ClubMatches.KindOf(match).LineupType == Lineups.ForCups;
        bool isOneOff = !match.IsInLeague && reusable.Type != Lineups.ForCups && !isMissedEverywhere;
        page.IsForThisMatchAlone = isOneOff || !isReusableUsed;
    }

    /// <summary>Adds the opponent, with the line-up that they will probably have.</summary>
    void AddOpponent(LineupPage page, Manager manager, ClubMatch match, PitchDetails pitch)
    {
        var opponent = World.Clubs[match.OpponentOf(manager.ClubId)];
        var squad = World.AvailableOf(opponent, match);
        // the opponent's line-up is secret, so the page shows the most likely one
        var expected = AutoLineup.Choose(squad, pitch, temper: AutoLineup.TemperOf(opponent.Id, match));
        var visibleSquad = World.SideFor(manager, squad);
        page.OpponentBattingOrder = AutoLineup.ChooseBatsmen(expected, visibleSquad);
        page.OpponentBowlingOrder = AutoLineup.ChooseBowlers(expected, visibleSquad);
        page.OpponentPowerplayText =
            $"Expected line-up · powerplay in overs {expected.PowerplayOver} to {expected.PowerplayOver + 4}";
        var card = MatchCards.Create(match, World);
        var side = card.SidesOf(manager.ClubId).Opponent;
        page.MatchType = card.Title;
        page.OpponentTeamName = side.Name;
        page.OpponentLogoUrl = side.Logo;
        page.OpponentShirtType = $"{opponent.ShirtType}";
    }

    /// <summary>
    /// Shows the line-up for the alliance cup. Its opponents and grounds aren't known before a match begins.
    /// </summary>
    LineupPage ShowForAlliance(Manager manager, int dayId)
    {
        var club = ClubOf(manager);
        var venue = new Match { StadiumName = "Any ground" };
        Pitches.ApplyTo(venue, Pitches.Sporting);
        var squad = World.AllianceMatchDays.SquadOf(club, dayId);
        var page = CreatePage(manager, club, squad, venue, World.Lineups.FindForAlliance(club));
        page.LoadableLineupTypes[0] = Lineups.BestOn(dayId);
        return page;
    }

    /// <param name="venue">A match in which only the ground and the pitch are filled in.</param>
    /// <param name="lineup">The saved line-up, or null if there is none.</param>
    /// <param name="match">The match for which the line-up is set, or null if it is used for several matches.</param>
    LineupPage CreatePage(
        Manager manager,
        Club club,
        List<Cricketer> players,
        Match venue,
        SavedLineup? lineup,
        ClubMatch? match = null
    )
    {
        var squad = players.ConvertAll(player =>
            player.ClubId == club.Id ? World.CardFor(manager, player) : World.CardOf(player)
        );
        var pitch = venue.PitchDetails;
        var orders = World.Lineups.OrdersFor(lineup, club, squad, pitch, match);
        var savedTypes = Lineups.Kinds.Where(kind => World.Lineups.Find(club, kind.Type) != null).ToList();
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
            BatFirstOrder = orders.BatFirst,
            BowlFirstOrder = orders.BowlFirst,
            DefaultLineupTypes = [.. Lineups.Kinds],
            LoadableLineupTypes = [Lineups.BestNow, .. savedTypes],
            CanLoadDefaultLineups = true,
            CanTryFormRefresh = World.FormRefreshes.HasTrial(manager),
            HasRefreshedForm = World.FormRefreshes.IsUsedUp(manager),
            CanSetBowlFirstLineup = true,
            CanSetAggressionOrder = true,
            CanSetBowlFirstAggression = true,
            CanChooseExtremeAggression = CanChooseExtremes(manager),
        };
        AddPlan(page.BatFirstOrder, manager);
        return page;
    }

    static bool CanChooseExtremes(Manager manager) => Reputations.LevelOf(manager) >= Aggression.ExtremesLevel;

    /// <summary>
    /// Adds a plan for how boldly the side bats when it bats first, if the order has none. Batsmen can only decide for
    /// themselves in a chase. The plan is close to what they would do, so that nobody loses a match by setting a
    /// line-up.
    /// </summary>
    static void AddPlan(MatchOrder order, Manager manager)
    {
        bool hasPlan = order.GetAggressionValues().Exists(level => level >= 0);
        if (hasPlan)
            return;
        order.SetAggressionValues(AutoLineup.CreateDefaultBattingPlan(CanChooseExtremes(manager)));
        if (AutoLineup.NeverSlogs(order))
            order.Toss = Lineups.BowlFirst;
    }

    /// <summary>Finds a match for which the manager can set the line-up.</summary>
    ClubMatch Find(Manager manager, int id)
    {
        if (World.Matches.Find(id) is not { Status: MatchStatus.Future } match)
            throw new Refusal("This match has begun, so your line-up can't be changed.");
        if (!match.Has(manager.ClubId))
            throw new Refusal("Another club has taken your place in this match.");
        if (!World.ClubMatches.KindOf(match).HasLineups)
            throw new Refusal("This team's trainer picks the side.");
        return match;
    }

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
        var league = World.Leagues.Find(club.LeagueId);
        var performances = league == null ? [] : World.Statistics.CollectFigures(league, league.Season).ToList();
        var batsmen = TopPlayers.RankByRuns(performances);
        var bowlers = TopPlayers.RankByWickets(performances);
        var nextMatch = World.Preparations.NextMatchOf(manager);
        var training = nextMatch == null ? null : World.Trainings.TrainingFor(club.Id, nextMatch.Id);
        return new()
        {
            PlayerRanks =
            [
                .. club.PlayerIds.Select(id => new PlayerLeagueRanks
                {
                    PlayerId = id,
                    BattingRank = FormatRank(batsmen, id),
                    BowlingRank = FormatRank(bowlers, id),
                    IsTrained = training?.Trained.Exists(trained => trained.PlayerId == id) == true,
                }),
            ],
        };
    }

    static string FormatRank(List<Performance> ranking, int playerId)
    {
        int index = ranking.FindIndex(performance => performance.PlayerId == playerId);
        return index >= 0 ? $"{index + 1}" : "-";
    }

    /// <summary>Returns a saved line-up, or the best one that the game can choose now.</summary>
    DefaultLineupData Load(Manager manager, int matchId, string type)
    {
        var club = ClubOf(manager);
        var match = World.Matches.Find(matchId);
        var squad =
            match == null ? World.AvailableOf(club) : World.EligiblePlayersOf(club, match).ConvertAll(World.CardOf);
        var pitch = World.Stadiums.PitchOf(club, match);
        if (type == Lineups.BestNow.Type)
            return SuggestLineup(manager, type, AutoLineup.Choose(squad, pitch));
        if (Lineups.FindMatchDay(type) is { } dayId)
        {
            var squadOfDay = World.AllianceMatchDays.SquadOf(club, dayId).ConvertAll(World.CardOf);
            return SuggestLineup(manager, type, AutoLineup.Choose(squadOfDay));
        }
        var lineup = World.Lineups.Find(club, type) ?? throw new Refusal("You have no such line-up.");
        var orders = World.Lineups.OrdersFor(lineup, club, squad, pitch, match);
        return new()
        {
            BatFirstOrder = orders.BatFirst,
            BowlFirstOrder = orders.BowlFirst,
            LineupType = type,
        };
    }

    /// <summary>Uses the same order for both innings, but with a batting plan if the side bats first.</summary>
    static DefaultLineupData SuggestLineup(Manager manager, string type, MatchOrder order)
    {
        var bowlFirstOrder = order.Copy();
        AddPlan(order, manager);
        return new()
        {
            BatFirstOrder = order,
            BowlFirstOrder = bowlFirstOrder,
            LineupType = type,
        };
    }

    ApiResponse IncludePlayer(Manager manager, int playerId)
    {
        var club = ClubOf(manager);
        if (!club.PlayerIds.Contains(playerId))
            throw new Refusal("He doesn't play for us any more.");
        var player = World.Cricketers[playerId];
        World.MissingPlayers.Include(club, player);
        return new() { Message = $"{player.Name} is in the side!" };
    }

    /// <param name="match">Null if the line-up is for several matches.</param>
    SaveLineupResponse Save(Manager manager, ClubMatch? match, LineupForm form)
    {
        int oddsBefore = World.Preparations.OddsOfNextMatch(manager).Now;
        StoreLineup(manager, match, form);
        var response = new SaveLineupResponse
        {
            IsBeforeFirstMatch = World.Preparations.IsBeforeFirstMatch(manager),
            IsMatchAboutToBegin = match != null && World.Clock.SecondsTo(match.StartsAt) <= AboutToBegin,
        };
        World.Preparations.AddBarTo(response, manager);
        // the new line-up has already been saved, so AddBarTo can't find out the earlier odds: use those from before
        // saving
        response.OddsOfWinningBeforeTheAction = oddsBefore;
        return response;
    }

    /// <summary>
    /// Stores a line-up for the given match, for the alliance cup, or for all matches without one of their own. The
    /// form says which of them the manager wants.
    /// </summary>
    void StoreLineup(Manager manager, ClubMatch? match, LineupForm form)
    {
        var club = ClubOf(manager);
        var first = Lineups.Limit(form.BatFirstOrder);
        var second = Lineups.Limit(form.BowlFirstOrder);
        if (match != null)
            World.Lineups.Save(club, match.Id, type: "", first, second, World.EligiblePlayersOf(club, match));
        if (form.AllianceMatchDayId is > 0 and var dayId)
        {
            var squad = World.AllianceMatchDays.SquadOf(club, dayId);
            World.Lineups.Save(club, matchId: 0, Lineups.ForAllianceCup, first, second, squad);
            return; // this doesn't count as preparing for a league match
        }
        if (match == null || form.IsDefault)
            SaveAsDefault(manager, form.DefaultType, first, second, match);
        World.Actions.Record(manager, Actions.SetLineup);
    }

    /// <summary>Saves a line-up for all matches without one of their own.</summary>
    /// <param name="match">The match on whose page the line-up was set, or null if it was set elsewhere.</param>
    void SaveAsDefault(Manager manager, string type, MatchOrder first, MatchOrder second, ClubMatch? match)
    {
        var club = ClubOf(manager);
        if (!Array.Exists(Lineups.Kinds, kind => kind.Type == type))
            type = Lineups.Usual;
        if (type != Lineups.Usual && !World.IsMember(manager))
            throw new Refusal(Refusals.MembersHaveMorePlans);
        // if the line-up was set for one match, its choice at the toss may only be right for the pitch of that match:
        // SaveForAll checks this
        if (match == null)
            World.Lineups.Save(club, matchId: 0, type, first, second);
        else
            World.Lineups.SaveForAll(club, type, first, second, match);
        if (type != Lineups.ForCups)
            World.Preparations.OnDefaultLineupSaved(manager);
    }
}
