namespace Vantrel.Server;

/// <summary>The operations of the pages on which managers set their line-ups for matches of twenty overs.</summary>
sealed class LineupArea : Area
{
    /// <summary>If a match starts within this number of real seconds, the game goes to its page when the line-up has been saved.</summary>
    const int AboutToBegin = 60;

    public LineupArea(World world) : base(world)
    {
        On(ApiHelper.MatchSetOrder).Answer(Show);
        On(ApiHelper.AllianceMatchSetOrder).Answer(ShowForAlliance);
        On(ApiHelper.GetDefaultMatchOrderAttributes).Answer(Load);
        On(ApiHelper.GetPlayerStatsForSetOrder).Answer(ShowFigures);
        On(ApiHelper.GetPlayerLeagueRank).Answer(ShowRanks);
        On(ApiHelper.IncludePlayer).Answer(Include);
        On(ApiHelper.SaveDefaultOrder).Answer((manager, lineup) => Save(manager, null, lineup));
        On(ApiHelper.SaveOrder).Answer((manager, id, lineup) => Save(manager, Find(manager, id), lineup));
    }

    /// <param name="id">The match, or -1 for the usual line-up.</param>
    SetOrderPageData Show(Manager manager, int id)
    {
        var club = ClubOf(manager);
        var match = id == -1 ? null : Find(manager, id);
        var prepared = new Match();
        World.Stadiums.Prepare(prepared, club, match);
        var kept = World.Orders.KeptFor(club, match);
        var page = Write(manager, club, match == null ? World.ReadyOf(club) : World.ReadyOf(club, match), prepared, kept, match);
        var usual = match == null ? kept : World.Orders.SideFor(club, match);
        page.DefaultOrderType = usual != null && (kept == usual || World.Orders.Follows(kept!, usual, match!)) ? usual.Type : "";
        if (match == null) return page;

        World.Notices.See(manager, PageNames.SetOrder, id);
        var missed = World.Inclusion.MissedFor(club, match);
        (page.Advice, page.Missed) = (Inclusion.Advise(missed), missed.ConvertAll(pair => pair.Missed.Id));
        // by default, a line-up for a match outside the league is saved for that match alone; but the cup side counts for all cup matches, and a
        // player who is missing in a cup is missing in other matches too
        bool isMissedEverywhere = missed.Count > 0 && World.ClubMatches.KindOf(match).Lineup == Orders.ForCups;
        bool isOneOff = match.LeagueId == 0 && usual?.Type != Orders.ForCups && !isMissedEverywhere;
        page.IsForThisMatchAlone = usual != null && (isOneOff || page.DefaultOrderType == "");

        World.Preparations.Look(manager, match);
        var opponent = World.Clubs[match.OpponentOf(club.Id)];
        var others = World.AvailableOf(opponent, match);
        // the opponent's line-up is secret, so the page shows the one to be expected
        var expected = Lineups.Choose(others, prepared.PitchDetails, temper: opponent.Id);
        others = World.SideFor(manager, others);
        (page.OpponentBattingOrderData, page.OpponentBowlingOrderData) = (Lineups.Batsmen(expected, others), Lineups.Bowlers(expected, others));
        page.OpponentMatchPowerplayString = $"Powerplay: overs {expected.PowerplayOver} to {expected.PowerplayOver + 4}";
        var card = MatchCards.Create(match, World);
        var side = card.SidesOf(club.Id).Opponent;
        page.MatchType = card.Title;
        (page.OpponentTeamName, page.OpponentLogoUrl, page.OpponentJerseyType) = (side.Name, side.Logo, $"{opponent.JerseyType}");
        page.TimeLeftToSetMatchOrder = World.Clock.SecondsTo(match.StartsAt);
        return page;
    }

    /// <summary>Shows the line-up for the alliance cup. Its opponents and grounds aren't known before a match begins.</summary>
    SetOrderPageData ShowForAlliance(Manager manager, int dayId)
    {
        var club = ClubOf(manager);
        var prepared = new Match { StadiumName = "Any ground" };
        Pitches.Prepare(prepared, Pitches.Sporting);
        var page = Write(manager, club, World.MatchDays.SquadOf(club, dayId), prepared, World.Orders.KeptForAlliance(club));
        page.AvailableLoadFromDefaultOptions[0] = Orders.BestOn(dayId);
        return page;
    }

    /// <param name="prepared">A match of which only the ground and the pitch are filled in.</param>
    /// <param name="kept">The saved line-up, or null if there is none.</param>
    /// <param name="match">The match for which the line-up is set, or null if it counts for several.</param>
    SetOrderPageData Write(Manager manager, Club club, List<Cricketer> players, Match prepared, KeptOrder? kept, LeagueMatch? match = null)
    {
        var squad = players.ConvertAll(player => player.ClubId == club.Id ? World.CardFor(manager, player) : World.CardOf(player));
        var pitch = prepared.PitchDetails;
        var kinds = Orders.Kinds.Where(kind => World.Orders.Kept(club, kind.Type) != null).ToList();
        var page = new SetOrderPageData
        {
            Players = [.. squad.OrderByDescending(player => player.SkillIndex)],
            Student = World.Academy.MissingAmong(players, club),
            StadiumName = prepared.StadiumName,
            PitchType = prepared.PitchType,
            BattingBoostPercentage = pitch.Batting - 100,
            SeamBoostPercentage = pitch.Seam - 100,
            SpinBoostPercentage = pitch.Spin - 100,
            InfoText = prepared.PitchDescription,
            MatchOrder = World.Orders.Of(kept, club, squad, pitch, match),
            SecondBattingMatchOrder = World.Orders.Of(kept, club, squad, pitch, match, batsSecond: true),
            DefaultMatchOrderTypes = [.. Orders.Kinds],
            AvailableLoadFromDefaultOptions = [Orders.BestNow, .. kinds],
            ShowLoadFromDefaultOptions = true,
            CanTryFormRefresh = World.FormRefreshes.HasTrial(manager), HasRefreshedForm = World.FormRefreshes.IsSpent(manager),
            CanCurrentUserSetBatSecondLineup = true,
            CanSetAggressionOrder = true,
            CanSetAggressionForSecondBattingLineup = true,
            CanChooseSecondaryAggressionValue = Reputations.LevelOf(manager) >= Aggression.ExtremesFrom,
        };
        AddPlan(page.MatchOrder, manager);
        return page;
    }

    /// <summary>
    /// Adds a plan for how boldly the side bats first, if the order has none: only in a chase can the batsmen decide for themselves. The plan comes
    /// close to what they would do, so that nobody loses a match by setting a line-up.
    /// </summary>
    static void AddPlan(MatchOrder order, Manager manager)
    {
        if (order.GetAggressionValues().Exists(level => level >= 0)) return;
        order.SetAggressionValues(Lineups.PlanOfFirst(hasExtremes: Reputations.LevelOf(manager) >= Aggression.ExtremesFrom));
        if (Lineups.NeverSlogs(order)) order.Toss = 1;
    }

    LeagueMatch Find(Manager manager, int id) => World.Matches.Find(id) is not { Status: MatchStatus.Future } match
        ? throw new Refusal("This match has begun: your line-up stands.")
        : !match.Has(manager.ClubId) ? throw new Refusal("Another club plays this match now.")
        : World.ClubMatches.KindOf(match).HasLineups ? match : throw new Refusal("The trainer of this team lines it up.");

    /// <summary>The figures of the manager's players in this season's league.</summary>
    PlayerStatsData ShowFigures(Manager manager) => new()
    {
        SeasonId = World.Leagues.Find(ClubOf(manager).LeagueId)?.Season ?? 0,
        PlayerStats =
        [
            .. World.SquadOf(ClubOf(manager)).Select(player => new PlayerStatsDetailsData
            {
                Id = player.Id, Runs = player.SeasonRuns, Avg = player.SeasonAverage, Wickets = player.SeasonWickets, Econ = player.SeasonEconomy,
            }),
        ],
    };

    /// <summary>The ranks of the manager's players in the league, and whether they have trained for the next match.</summary>
    PlayerRankData ShowRanks(Manager manager)
    {
        var club = ClubOf(manager);
        var played = World.Leagues.Find(club.LeagueId) is { } league ? World.Statistics.Of(league, league.Season).ToList() : [];
        var (batsmen, bowlers) = (Best.OfRuns(played), Best.OfWickets(played));
        var next = World.Preparations.Next(manager);
        var trained = next == null ? [] : World.Trainings.Of(club.Id, next.Id)?.Trained ?? [];
        return new()
        {
            PlayerRanks =
            [
                .. club.PlayerIds.Select(id => new RankData
                {
                    Id = id, BattingRank = RankIn(batsmen, id), BowlingRank = RankIn(bowlers, id), IsTrained = trained.Exists(one => one.PlayerId == id),
                }),
            ],
        };

        static string RankIn(List<Performance> best, int id) => best.FindIndex(one => one.PlayerId == id) is >= 0 and int place ? $"{place + 1}" : "-";
    }

    DefaultMatchOrderData Load(Manager manager, int matchId, string type)
    {
        var club = ClubOf(manager);
        var match = World.Matches.Find(matchId);
        var squad = match == null ? World.AvailableOf(club) : World.ReadyOf(club, match).ConvertAll(World.CardOf);
        var pitch = World.Stadiums.PitchOf(club, match);
        if (type.StartsWith(Orders.BestNow.Type, StringComparison.Ordinal))
        {
            var best = int.TryParse(type[Orders.BestNow.Type.Length..], out int day)
                ? Lineups.Choose(World.MatchDays.SquadOf(club, day).ConvertAll(World.CardOf)) : Lineups.Choose(squad, pitch);
            var chase = best.Copy();
            AddPlan(best, manager);
            return new() { MatchOrder = best, SecondBattingMatchOrder = chase, DefaultOrderType = type };
        }
        var kept = World.Orders.Kept(club, type) ?? throw new Refusal("You haven't kept such a line-up.");
        return new()
        {
            MatchOrder = World.Orders.Of(kept, club, squad, pitch, match),
            SecondBattingMatchOrder = World.Orders.Of(kept, club, squad, pitch, match, batsSecond: true), DefaultOrderType = type,
        };
    }

    ResponseDataModel Include(Manager manager, int playerId)
    {
        var club = ClubOf(manager);
        if (!club.PlayerIds.Contains(playerId)) throw new Refusal("He doesn't play for us any more.");
        World.Inclusion.Include(club, World.Cricketers[playerId]);
        return new() { Message = $"{World.Cricketers[playerId].Name} plays from the next match on." };
    }

    SetOrderResponse Save(Manager manager, LeagueMatch? match, LineupForm lineup)
    {
        var club = ClubOf(manager);
        var (first, second) = (Orders.Limit(lineup.First), Orders.Limit(lineup.Second));
        string type = lineup.DefaultType;
        int before = World.Preparations.Odds(manager).Now;
        if (match != null) World.Orders.Save(club, match.Id, "", first, second, World.ReadyOf(club, match));
        if (lineup.AllianceMatchDayId is > 0 and var day) World.Orders.Save(club, 0, Orders.ForAllianceCup, first, second, World.MatchDays.SquadOf(club, day));
        else if (match == null || lineup.IsDefault)
        {
            if (!Array.Exists(Orders.Kinds, kind => kind.Type == type)) type = Orders.Usual;
            if (type != Orders.Usual && !World.IsMember(manager)) throw new Refusal(Refusals.MembersHaveMorePlans);
            if (match == null) World.Orders.Save(club, 0, type, first, second);
            else World.Orders.SaveForAll(club, type, first, second, match);
            if (type != Orders.ForCups) World.Preparations.KeepSide(manager);
        }
        // a line-up for the alliance cup doesn't prepare a league match
        if (lineup.AllianceMatchDayId is not > 0) World.Deeds.Note(manager, Deeds.SetLineup);
        var answer = World.Preparations.Enter(new SetOrderResponse
        {
            IsFirstQualifierMatch = World.Preparations.IsFirst(manager),
            GotoMatchPage = match != null && World.Clock.SecondsTo(match.StartsAt) <= AboutToBegin,
        }, manager);
        // the odds from before saving: they also depend on who plays, and don't change if the same side is saved again
        answer.OddsOfWinningBeforeTheAction = before;
        return answer;
    }
}
