namespace Vantrel.Server.Tests;

/// <summary>Line-ups as the server takes them, and what managers see of players when they choose.</summary>
public sealed class LineupTests : ManagerTests
{
    Club Club => Own;

    LeagueMatch Next => World.MatchesOf(Club.Id).Where(match => match.Status == MatchStatus.Future).MinBy(match => match.StartsAt)!;

    /// <summary>The order as the page sends it, after somebody has spoiled it.</summary>
    SetOrderResponse Save(Action<MatchOrder> spoil)
    {
        var order = Game.Ask(ApiHelper.MatchSetOrder(Next.Id)).MatchOrder;
        spoil(order);
        return Game.Ask(ApiHelper.SaveOrder(Next.Id, LineupForm.Of(order)));
    }

    public static TheoryData<string, Action<MatchOrder>> Spoiled => new()
    {
        { "more player", order => order.BattingPositions.RemoveAt(3) },
        { "more player", order => order.BattingPositions[0].PlayerId = 1 },
        { "Captain", order => order.CaptainId = -1 },
        { "Wicket Keeper", order => order.WicketKeeperId = -1 },
        { "to over 7", order => order.BowlingPositions.RemoveAll(over => over.OverNumber == 7) },
        { "two overs in a row", order => (order.BowlingPositions[1].OverNumber, order.BowlingPositions[2].OverNumber) = (3, 2) },
        { "not the keeper", order => order.BowlingPositions.First(over => over.OverNumber == 9).PlayerId = order.WicketKeeperId },
    };

    [Theory, MemberData(nameof(Spoiled))]
    public void A_line_up_that_breaks_a_rule_is_refused_in_words(string words, Action<MatchOrder> spoil)
    {
        Assert.Contains(words, Save(spoil).Message);
        Assert.Null(World.Orders.ForMatch(Club, Next.Id));
    }

    [Fact]
    public void Whoever_saves_a_line_up_reads_what_it_has_changed_about_his_chances()
    {
        var star = World.PlayersOf(Club).MaxBy(Ratings.Batting)!;
        Change(() => World.Cricketers.Change(star).BattingSeam = star.BattingSpin = 15_000);
        var (first, again) = (Save(_ => { }), Save(_ => { }));
        Assert.Equal((first.OddsOfWinning, first.OddsOfWinning), (again.OddsOfWinningBeforeTheAction, again.OddsOfWinning));
        var weaker = Save(order =>
        {
            int reserve = Club.PlayerIds.Except(order.BattingOrder).First();
            order.BattingPositions.Find(place => place.PlayerId == star.Id)!.PlayerId = reserve;
            foreach (var over in order.BowlingPositions.Where(over => over.PlayerId == star.Id)) over.PlayerId = reserve;
            if (order.CaptainId == star.Id) order.CaptainId = reserve;
            if (order.WicketKeeperId == star.Id) order.WicketKeeperId = reserve;
        });
        Assert.Equal(first.OddsOfWinning, weaker.OddsOfWinningBeforeTheAction);
        Assert.InRange(weaker.OddsOfWinning, 1, first.OddsOfWinning - 1);
    }

    [Fact]
    public void A_line_up_for_a_friendly_prepares_no_league_match()
    {
        int league = Next.Id;
        var friendly = World.Challenges.Arrange(Friendlies.Kind, Club, World.Clubs.First(club => club != Club), new() { StartsAt = Next.StartsAt + 1 });
        World.Commit();
        var form = LineupForm.Of(Game.Ask(ApiHelper.MatchSetOrder(friendly.Id)).MatchOrder);
        Assert.False(Prepares(ApiHelper.SaveOrder(friendly.Id, form)));
        Assert.True(Prepares(ApiHelper.SaveOrder(league, form)));

        bool Prepares(Address<SetOrderResponse> save) =>
            Game.Ask(save).PreparationBarData.ToolTipList.Find(task => task.PrefabPath == PageNames.SetOrder)!.Value == 1;
    }

    /// <summary>Whoever keeps a side needn't save it again before each match, but for somebody better who has come since.</summary>
    [Fact]
    public void A_kept_side_prepares_a_match_once_it_has_been_looked_at()
    {
        var page = Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
        Assert.Equal(("SET LINE-UP", 0), Task());
        World.Orders.Save(Club, 0, Orders.Usual, page.MatchOrder, page.SecondBattingMatchOrder);
        var star = new Squads(World).AddYouth(World.Clubs.Change(Club), stars: 9, days: 25 * Vantrel.Core.Player.DaysAYear);
        World.Commit();
        Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
        Assert.Equal(("SET LINE-UP", 0), Task());

        new Squads(World).Leave(World.Clubs.Change(Club), star);
        World.Commit();
        Assert.Equal(("CHECK LINE-UP", 0), Task());
        Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
        Assert.Equal(("SET LINE-UP", 1), Task());

        (string, int) Task()
        {
            var task = World.Preparations.Show(Manager).ToolTipList.Find(task => task.PrefabPath == PageNames.SetOrder)!;
            return (task.Name, task.Value);
        }
    }

    [Fact]
    public void A_match_for_which_the_usual_side_was_set_follows_it_and_one_with_a_side_of_its_own_doesnt()
    {
        var page = Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
        var form = LineupForm.Of(page.MatchOrder);
        form.IsDefault = true;
        Game.Ask(ApiHelper.SaveOrder(Next.Id, form));
        Assert.Equal((1, 1), Change(captain: 1));

        // the same eleven for the alliance goes ways of its own
        var (usual, other) = (World.Orders.Kept(Club, Orders.Usual)!.First, World.Orders.Kept(Club, Orders.Usual)!.First.Copy());
        other.CaptainId = other.BattingPositions[5].PlayerId;
        foreach (var order in new[] { usual, other }) World.Orders.Save(Club, 0, Orders.ForAllianceCup, order, order);
        World.Commit();
        Assert.Equal(usual.CaptainId, World.Orders.ForMatch(Club, Next.Id)!.First.CaptainId);

        Save(order => order.Toss = 1 - order.Toss);
        Assert.Equal((1, 2), Change(captain: 2));

        // who leads the next match, and the others
        (int, int) Change(int captain)
        {
            var order = Game.Ask(ApiHelper.MatchSetOrder(-1)).MatchOrder;
            order.CaptainId = order.BattingPositions[captain].PlayerId;
            Game.Ask(ApiHelper.SaveDefaultOrder(LineupForm.Of(order)));
            return (Of(World.Orders.ForMatch(Club, Next.Id)!), Of(World.Orders.Kept(Club, Orders.Usual)!));

            int Of(KeptOrder kept) => order.BattingPositions.FindIndex(place => place.PlayerId == kept.First.CaptainId);
        }
    }

    [Fact]
    public void Who_rests_in_the_next_match_is_still_expected_in_one_that_isn_t_planned_yet()
    {
        var (usual, next) = (Game.Ask(ApiHelper.MatchSetOrder(Next.Id)).MatchOrder, Game.Ask(ApiHelper.MatchSetOrder(Next.Id)).MatchOrder);
        List<int> needed = [next.CaptainId, next.WicketKeeperId, .. next.BowlingPositions.Select(over => over.PlayerId)];
        var resting = next.BattingPositions.First(place => !needed.Contains(place.PlayerId));
        int rests = resting.PlayerId;
        resting.PlayerId = Club.PlayerIds.First(id => !next.BattingOrder.Contains(id));
        Change(() =>
        {
            World.Orders.Save(Club, 0, Orders.Usual, usual, usual);
            World.Orders.Save(Club, Next.Id, Orders.Usual, next, next);
        });
        var cups = World.MatchKinds.Find<Tournaments>();
        Assert.Equal((false, true), (IsIn(World.Orders.ElevenOf(Club)), IsIn(World.Orders.ElevenOf(Club, cups))));

        bool IsIn(List<Player> eleven) => eleven.Exists(player => player.Id == rests);
    }

    [Fact]
    public void A_match_that_follows_the_usual_side_does_with_the_toss_what_its_own_pitch_wants()
    {
        var later = World.MatchesOf(Club.Id).Where(match => match.Status == MatchStatus.Future && match.HomeId != Next.HomeId).MinBy(match => match.StartsAt)!;
        Change(() => (World.Clubs.Change(World.Clubs[Next.HomeId]).PitchId, World.Clubs.Change(World.Clubs[later.HomeId]).PitchId) =
            (Pitches.Green, Pitches.Crumbling));
        foreach (var match in new[] { later, Next, later, Next })
        {
            var order = Game.Ask(ApiHelper.MatchSetOrder(match.Id)).MatchOrder;
            order.SetAggressionValues(Lineups.PlanOfFirst(hasExtremes: true));
            order.Toss = match == Next ? 1 : 0;
            var form = LineupForm.Of(order);
            form.IsDefault = true;
            Assert.Equal("SUCCESS", Game.Ask(ApiHelper.SaveOrder(match.Id, form)).Status);
        }
        Assert.Equal((1, 0), (World.Orders.ForMatch(Club, Next.Id)!.First.Toss, World.Orders.ForMatch(Club, later.Id)!.First.Toss));
        Assert.False(Game.Ask(ApiHelper.MatchSetOrder(later.Id)).IsForThisMatchAlone);
    }

    [Fact]
    public void A_side_that_he_keeps_isnt_replaced_by_one_for_a_friendly_or_for_a_match_that_had_its_own()
    {
        var friendly = World.Challenges.Arrange(Friendlies.Kind, Club, World.Clubs.First(club => club != Club), new() { StartsAt = Next.StartsAt + 1 });
        World.Commit();
        // the first one is for all
        Assert.Equal((false, false), (IsAlone(friendly.Id), IsAlone(Next.Id)));
        Game.Ask(ApiHelper.SaveDefaultOrder(LineupForm.Of(Game.Ask(ApiHelper.MatchSetOrder(-1)).MatchOrder)));
        Assert.Equal((true, false), (IsAlone(friendly.Id), IsAlone(Next.Id)));
        // who is missed in a cup is missed everywhere
        var cup = World.ClubMatches.Arrange(World.MatchKinds.Find<Tournaments>().Name, Club, World.Clubs.First(club => club != Club), Next.StartsAt + 1);
        World.Commit();
        Assert.True(IsAlone(cup.Id));
        var star = new Squads(World).AddYouth(World.Clubs.Change(Club), stars: 9, days: 25 * Vantrel.Core.Player.DaysAYear);
        World.Commit();
        Assert.Equal((true, false), (IsAlone(friendly.Id), IsAlone(cup.Id)));
        new Squads(World).Leave(World.Clubs.Change(Club), star);
        World.Commit();
        Save(order => order.Toss = 1 - order.Toss);
        Assert.True(IsAlone(Next.Id));

        bool IsAlone(int match) => Game.Ask(ApiHelper.MatchSetOrder(match)).IsForThisMatchAlone;
    }

    [Fact]
    public void A_side_that_is_kept_for_a_kind_of_pitch_plays_there_alone()
    {
        var page = Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
        // who can't slog yet when he bats first, had better chase
        Assert.Equal(1, page.MatchOrder.Toss);
        // what was right at the toss where the side was set would be wrong on a pitch that turns later, unless it never slogs
        (int, string, bool, int)[] cases =
        [
            (Pitches.Flat, Orders.Usual, true, 1), (Pitches.Green, Orders.ForSeam, true, 1), (Pitches.Crumbling, Orders.Usual, true, 0),
            (Pitches.Crumbling, Orders.Usual, false, 1),
        ];
        foreach (var (pitch, plays, slogs, toss) in cases)
        {
            page.MatchOrder.SetAggressionValues(Lineups.PlanOfFirst(slogs));
            page.MatchOrder.Toss = 1;
            foreach (string kind in new[] { Orders.Usual, Orders.ForSeam }) World.Orders.Save(Club, 0, kind, page.MatchOrder, page.SecondBattingMatchOrder);
            World.Clubs.Change(World.Clubs[Next.HomeId]).PitchId = pitch;
            World.Commit();
            page = Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
            var loaded = Game.Ask(ApiHelper.GetDefaultMatchOrderAttributes(Next.Id, plays)).MatchOrder;
            Assert.Equal((plays, toss, toss), (page.DefaultOrderType, page.MatchOrder.Toss, loaded.Toss));
        }
    }

    [Fact]
    public void What_a_pitch_asks_for_at_the_toss_doesnt_become_his_own_choice()
    {
        Keep(Pitches.Sporting, order => order.Toss = 0);
        // grass has him bowl first, and he keeps all as it is
        Keep(Pitches.Green, order => Assert.Equal(1, order.Toss));
        Assert.Equal(0, Game.Ask(ApiHelper.MatchSetOrder(-1)).MatchOrder.Toss);
        Keep(Pitches.Sporting, order => Assert.Equal(0, order.Toss));

        void Keep(int pitch, Action<MatchOrder> change)
        {
            Change(() => World.Clubs.Change(World.Clubs[Next.HomeId]).PitchId = pitch);
            var page = Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
            var order = World.Orders.Kept(Club, Orders.Usual) == null
                ? page.MatchOrder : Game.Ask(ApiHelper.GetDefaultMatchOrderAttributes(Next.Id, Orders.Usual)).MatchOrder;
            change(order);
            var form = LineupForm.Of(order);
            form.IsDefault = true;
            Assert.Equal("SUCCESS", Game.Ask(ApiHelper.SaveOrder(Next.Id, form)).Status);
        }
    }

    [Fact]
    public void A_batting_plan_that_he_has_left_to_his_assistant_grows_with_him_and_his_own_stays()
    {
        var page = Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
        Game.Ask(ApiHelper.SaveDefaultOrder(LineupForm.Of(page.MatchOrder)));
        page.MatchOrder.SetAggressionValues([Aggression.Defensive]);
        Game.Ask(ApiHelper.SaveOrder(Next.Id, LineupForm.Of(page.MatchOrder)));
        Change(() => World.Reputations.Earn(Manager, Reputations.PointsOf(Aggression.ExtremesFrom), ""));
        Assert.Equal(Lineups.PlanOfFirst(hasExtremes: true), Plan(-1));
        Assert.Equal(page.MatchOrder.GetAggressionValues(), Plan(Next.Id));

        List<int> Plan(int match) => Game.Ask(ApiHelper.MatchSetOrder(match)).MatchOrder.GetAggressionValues();
    }

    /// <summary>Batting order, bowler by over, and what happens to a player who is gone.</summary>
    [Fact]
    public void The_next_match_follows_the_order()
    {
        MatchOrder left = new();
        Assert.Equal("SUCCESS", Save(order =>
        {
            foreach (var place in order.BattingPositions) place.Position = 12 - place.Position;
            left = order;
        }).Status);
        int id = Next.Id;
        while (World.Matches[id].Status != MatchStatus.Ended) Ground.Play(TimeSpan.FromMinutes(1));

        var cards = Game.Ask(ApiHelper.MatchView(id)).Match;
        bool batsFirst = cards.FirstInnings.BattingTeamId == Club.Id;
        var (batting, bowling) = batsFirst ? (cards.FirstInnings, cards.SecondInnings) : (cards.SecondInnings, cards.FirstInnings);
        Assert.Equal(left.BattingPositions.OrderBy(place => place.Position).Select(place => place.PlayerId),
            batting.BattingScoreCard.Select(batsman => batsman.PlayerId));
        Assert.All(bowling.BowlingScoreCard.SelectMany(bowler => bowler.OversList.Select(over => (over, bowler.PlayerId))),
            bowled => Assert.Equal(left.BowlingPositions.Single(over => over.OverNumber == bowled.over).PlayerId, bowled.PlayerId));
        var ranks = Game.Ask(ApiHelper.GetPlayerLeagueRank()).PlayerRanks;
        Assert.Contains(ranks, rank => int.TryParse(rank.BattingRank, out _));
    }

    /// <summary>The rest of the plan stays as it was, and holds again when he is back.</summary>
    [Fact]
    public void Whoever_steps_in_does_what_the_missing_player_was_to_do()
    {
        MatchOrder left = new();
        Save(order => left = order);
        var missing = World.Cricketers.Change(World.Cricketers[left.BowlingPositions[0].PlayerId]);
        (missing.Studies, missing.StudiesUntil) = ("dasher", World.Now + 100 * WorldClock.Day);
        World.Commit();
        var page = Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
        Assert.Equal(missing.Name, page.Student);
        var now = page.MatchOrder;
        int substitute = now.BowlingPositions[0].PlayerId;
        Assert.DoesNotContain(left.BattingPositions, place => place.PlayerId == substitute);
        Assert.Equal(Places(left).Select(id => id == missing.Id ? substitute : id), Places(now));

        (World.Cricketers.Change(missing).Studies, missing.StudiesUntil) = ("", 0);
        World.Commit();
        Assert.Equal(Places(left), Places(Game.Ask(ApiHelper.MatchSetOrder(Next.Id)).MatchOrder));

        static IEnumerable<int> Places(MatchOrder order) =>
        [
            .. order.BattingPositions.OrderBy(place => place.Position).Select(place => place.PlayerId),
            .. order.BowlingPositions.OrderBy(over => over.OverNumber).Select(over => over.PlayerId),
        ];
    }

    [Fact]
    public void A_bowler_who_steps_in_for_an_all_rounder_bats_behind_those_who_can()
    {
        MatchOrder left = new();
        Save(order =>
        {
            // who opens the bowling opens the batting too
            var (first, own) = (order.BattingPositions.Single(place => place.Position == 1),
                order.BattingPositions.Single(place => place.PlayerId == order.BowlingPositions[0].PlayerId));
            (first.PlayerId, own.PlayerId) = (own.PlayerId, first.PlayerId);
            left = order;
        });
        List<int> eleven = [.. left.BattingOrder];
        foreach (var player in Club.PlayerIds.Select(id => World.Cricketers.Change(World.Cricketers[id])))
            player.BattingSeam = player.BattingSpin = eleven.Contains(player.Id) ? 5000 : 0;
        var missing = World.Cricketers[eleven[0]];
        (missing.Studies, missing.StudiesUntil) = ("dasher", World.Now + 100 * WorldClock.Day);
        World.Commit();
        var now = Game.Ask(ApiHelper.MatchSetOrder(Next.Id)).MatchOrder;
        Assert.Equal([.. eleven.Skip(1), now.BowlingPositions[0].PlayerId], now.BattingOrder);
    }

    /// <summary>The six have three bowlers, and a whole innings needs five and a keeper.</summary>
    [Fact]
    public void Eleven_who_join_the_six_can_bowl_and_keep_too()
    {
        var six = World.Sixes.Of(Club);
        World.Managers.Change(Manager).FiveOvers.PlayerIds = six.ConvertAll(one => one.Id);
        World.Commit();
        var (squad, eleven) = (World.ReadyOf(Club), World.Sixes.Of(Club, LineupRules.Eleven));
        Assert.Empty(six.Except(eleven));
        Assert.Empty(squad.OrderByDescending(Ratings.Bowling).Take(LineupRules.FewestBowlers).Append(squad.MaxBy(Ratings.Keeping)!).Except(eleven));
    }

    [Fact]
    public void Members_see_how_far_their_own_players_are_and_nobody_sees_the_skills_of_others()
    {
        Assert.Equal(-1, Own().PlayerSubSkills.BowlingMain);
        World.Managers.Change(Manager).MemberUntil = World.Clock.Unix + 1000;
        World.Commit();
        Assert.InRange(Own().PlayerSubSkills.BowlingMain, 0, 3);
        var other = Game.Ask(ApiHelper.PlayerListPageUrl(Next.OpponentOf(Club.Id))).Players[0];
        Assert.Equal(("", -99), (other.PlayerSkills.BowlingMain, other.PlayerSubSkills.BowlingMain));
        var expected = Game.Ask(ApiHelper.MatchView(Next.Id)).Match.SidesOf(Club.Id);
        Assert.All(expected.Own.Players, player => Assert.NotEqual("", player.PlayerSkills.BowlingMain));
        foreach (var others in new[] { expected.Opponent.Players, Game.Ask(ApiHelper.MatchSetOrder(Next.Id)).OpponentBattingOrderData })
            Assert.All(others, player => Assert.Equal("", player.PlayerSkills.BowlingMain));

        Player Own() => Game.Ask(ApiHelper.PlayerListPageUrl(0)).Players[0];
    }
}
