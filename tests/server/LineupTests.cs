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

    [Fact]
    public void A_kept_side_is_as_strong_as_those_who_play_and_says_who_sits_out()
    {
        var page = Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
        World.Orders.Save(Club, 0, Orders.Usual, page.MatchOrder, page.SecondBattingMatchOrder);
        Assert.Equal((true, ""), (Card().HasSetLineup, Card().LineupAdvice));
        float before = Strength.Of(Club, World).Total;
        var star = new Squads(World).AddYouth(World.Clubs.Change(Club), stars: 9, days: 25 * Vantrel.Core.Player.DaysAYear);
        World.Commit();
        string advice = Card().LineupAdvice;
        Assert.False(Card().HasSetLineup);
        page = Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
        Assert.Equal((Card().LineupAdvice, star.Id), (page.Advice, Assert.Single(page.Missed)));
        Assert.Equal(before, Strength.Of(Club, World).Total);

        Game.Ask(ApiHelper.IncludePlayer(star.Id));
        int goes = Assert.Single(page.MatchOrder.BattingOrder.Except(Game.Ask(ApiHelper.MatchSetOrder(Next.Id)).MatchOrder.BattingOrder));
        Assert.Equal($"{star.Name} is better than {World.Cricketers[goes].Name}", advice);
        Assert.Equal((true, ""), (Card().HasSetLineup, Card().LineupAdvice));
        Assert.True(Strength.Of(Club, World).Total > before + 5);

        Match Card() => Game.Ask(ApiHelper.MatchView(Next.Id, 0)).Match;
    }

    [Theory]
    [InlineData(8000, false), InlineData(11_000, true)]
    public void A_bowler_is_missed_in_place_of_an_all_rounder_if_the_side_gets_stronger(int bowling, bool isMissed)
    {
        const int Batsmen = 6, AllRounder = 10;
        var squad = Club.PlayerIds.ConvertAll(id => World.Cricketers.Change(World.Cricketers[id]));
        foreach (var (i, player) in squad.Index())
        {
            (player.Form, player.Fitness, player.Experience, player.Keeping) = (3500, Cricketer.UsualFitness, 0, i == 0 ? 9000 : 0);
            player.BattingSeam = player.BattingSpin = i < Batsmen ? 9000 : i == AllRounder ? 5000 : 0;
            player.BowlingMain = player.BowlingVariation = i is >= Batsmen and < AllRounder ? 9000 : i == AllRounder ? 5000 : 0;
        }
        World.Commit();
        var page = Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
        World.Orders.Save(Club, 0, Orders.Usual, page.MatchOrder, page.SecondBattingMatchOrder);
        var bowler = World.Cricketers.Change(squad[^1]);
        bowler.BowlingMain = bowler.BowlingVariation = bowling;
        World.Commit();
        Assert.Equal(isMissed ? $"{bowler.Name} is better than {squad[AllRounder].Name}" : "", Game.Ask(ApiHelper.MatchView(Next.Id, 0)).Match.LineupAdvice);
    }

    [Fact]
    public void Who_is_missed_comes_for_the_weakest_even_if_somebody_better_is_tired()
    {
        const int Tired = 4, Weakest = 5, Keeper = 0;
        var squad = Club.PlayerIds.ConvertAll(id => World.Cricketers.Change(World.Cricketers[id]));
        foreach (var (i, player) in squad.Index())
        {
            (player.Form, player.Fitness, player.Experience, player.Keeping) =
                (3500, i == Tired ? Cricketer.UsualFitness / 3 : Cricketer.UsualFitness, 0, i == Keeper ? 9000 : 0);
            player.BattingSeam = player.BattingSpin = i switch { < Tired => 9000, Tired => 7000, Weakest => 6000, _ => 0 };
            player.BowlingMain = player.BowlingVariation = i is > Weakest and < LineupRules.Eleven ? 9000 : 0;
        }
        World.Commit();
        var page = Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
        World.Orders.Save(Club, 0, Orders.Usual, page.MatchOrder, page.SecondBattingMatchOrder);
        var star = World.Cricketers.Change(squad[^1]);
        star.BattingSeam = star.BattingSpin = 9000;
        var fresh = new Squads(World).AddYouth(World.Clubs.Change(Club), stars: 6, days: 25 * Vantrel.Core.Player.DaysAYear);
        fresh.BattingSeam = fresh.BattingSpin = 6200;
        (fresh.Form, fresh.Fitness, fresh.BowlingMain, fresh.BowlingVariation, fresh.Keeping) = (3500, Cricketer.UsualFitness, 0, 0, 0);
        World.Commit();
        Assert.Equal($"{star.Name} is better than {squad[Weakest].Name}", Game.Ask(ApiHelper.MatchView(Next.Id, 0)).Match.LineupAdvice);
    }

    [Fact]
    public void Who_is_hardly_better_than_others_of_his_craft_isnt_missed_however_much_better_than_the_rest()
    {
        const int Batsmen = 7, Bowlers = 6;
        while (Club.PlayerIds.Count < Batsmen + Bowlers)
            new Squads(World).AddYouth(World.Clubs.Change(Club), stars: 1, days: 20 * Vantrel.Core.Player.DaysAYear);
        var squad = Club.PlayerIds.ConvertAll(id => World.Cricketers.Change(World.Cricketers[id]));
        foreach (var (i, player) in squad.Index())
        {
            (player.Form, player.Fitness, player.Keeping) = (3500, Cricketer.UsualFitness, i == 0 ? 3000 : 0);
            player.BattingSeam = player.BattingSpin = i < Batsmen ? 2000 : 0;
            player.BowlingMain = player.BowlingVariation = i is >= Batsmen and < Batsmen + Bowlers ? 4000 : 0;
        }
        World.Commit();
        var page = Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
        World.Orders.Save(Club, 0, Orders.Usual, page.MatchOrder, page.SecondBattingMatchOrder);
        // one of each craft has stayed out
        var others = squad.Take(Batsmen + Bowlers).Where(player => !page.MatchOrder.BattingOrder.Contains(player.Id)).ToList();
        Assert.Equal([2000, 0], others.ConvertAll(player => player.BattingSeam));
        (World.Cricketers.Change(others[0]).BattingSeam, World.Cricketers.Change(others[1]).BowlingMain) = (2100, 4100);
        World.Commit();
        Assert.Equal("", Game.Ask(ApiHelper.MatchView(Next.Id, 0)).Match.LineupAdvice);
    }

    /// <summary>A keeper bats and bowls less than anybody, which says nothing about the others.</summary>
    [Theory]
    [InlineData(9000), InlineData(6000)]
    public void Nobody_is_called_better_because_a_keeper_and_a_bowler_are_tired(int keeping)
    {
        var page = Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
        World.Orders.Save(Club, 0, Orders.Usual, page.MatchOrder, page.SecondBattingMatchOrder);
        int keeper = page.MatchOrder.WicketKeeperId;
        List<int> bowlers = [.. page.MatchOrder.BowlingPositions.Select(over => over.PlayerId).Distinct()];
        foreach (int id in bowlers) Make(World.Cricketers[id], 9000, keeps: false, isTired: id == bowlers[0]);
        Make(World.Cricketers[keeper], keeping, keeps: true, isTired: true);
        Make(Somebody(), keeping - 300, keeps: true, isTired: false);
        Make(Somebody(), 8700, keeps: false, isTired: false);
        World.Commit();
        Assert.Equal("", Game.Ask(ApiHelper.MatchView(Next.Id, 0)).Match.LineupAdvice);

        Cricketer Somebody() => new Squads(World).AddYouth(World.Clubs.Change(Club), stars: 5, days: 25 * Vantrel.Core.Player.DaysAYear);

        void Make(Cricketer player, int skill, bool keeps, bool isTired)
        {
            World.Cricketers.Change(player);
            (player.Fitness, player.Experience, player.BattingSeam, player.BattingSpin) = (isTired ? 500 : 5000, 0, 500, 500);
            (player.Keeping, player.BowlingMain, player.BowlingVariation) = keeps ? (skill, 0, 0) : (0, skill, skill);
        }
    }

    /// <summary>Where both kinds of bowler are helped, it is up to who bowls. Only where hardly anything tells, captains follow their temper.</summary>
    [Theory]
    [InlineData(108, 100, null, 1)]
    [InlineData(100, 108, null, 0)]
    [InlineData(110, 110, "Right-arm fast", 1)]
    [InlineData(110, 110, "Off break", 0)]
    [InlineData(100, 100, null, 0, 1)]
    public void The_toss_is_used_as_the_pitch_and_the_bowlers_want_it(int seam, int spin, string? style, params int[] tosses)
    {
        var squad = World.SquadOf(Club);
        // as many bowl seam as spin
        foreach (var (i, player) in squad.Index()) player.BowlingStyle = style ?? (i % 2 == 0 ? "Right-arm fast" : "Off break");
        var chosen = Enumerable.Range(0, 12).Select(temper => Lineups.Choose(squad, new() { Seam = seam, Spin = spin }, temper: temper).Toss);
        Assert.Equal(tosses, chosen.Distinct().Order());
    }

    [Fact]
    public void The_new_ball_is_proposed_for_seamers()
    {
        foreach (var club in World.Leagues[Club.LeagueId].Table.ConvertAll(standing => World.Clubs[standing.ClubId]))
        {
            var squad = World.SquadOf(club);
            var order = Lineups.Choose(squad);
            Assert.Null(LineupRules.Problem(order, club.PlayerIds));
            if (Lineups.Bowlers(order, squad).Count(bowler => bowler.GetBowlingStyleShortForm() == "Seam") < 2) continue;
            Assert.All(order.BowlingPositions.Take(MatchInning.NewBallOvers),
                over => Assert.Equal("Seam", squad.Find(player => player.Id == over.PlayerId)!.GetBowlingStyleShortForm()));
        }
    }

    [Fact]
    public void The_best_all_rounder_bowls_while_somebody_else_can_keep()
    {
        var star = new Squads(World).AddYouth(World.Clubs.Change(Club), stars: 9, days: 25 * Vantrel.Core.Player.DaysAYear);
        (star.BattingSeam, star.BattingSpin, star.BowlingMain, star.BowlingVariation) = (9000, 9000, 9000, 9000);
        var keeper = World.PlayersOf(Club).Where(player => player != star).MaxBy(Ratings.Keeping)!;
        (star.Keeping, star.Fielding) = (keeper.Keeping, keeper.Fielding);
        World.Commit();
        Assert.Equal(4, Lineups.Choose(World.SquadOf(Club)).BowlingPositions.Count(over => over.PlayerId == star.Id));
    }

    [Fact]
    public void A_great_batsman_doesnt_bowl_while_others_of_the_eleven_do_it_better()
    {
        var star = new Squads(World).AddYouth(World.Clubs.Change(Club), stars: 9, days: 25 * Vantrel.Core.Player.DaysAYear);
        (star.BattingSeam, star.BattingSpin, star.BowlingMain, star.BowlingVariation, star.Keeping) = (9000, 9000, 100, 100, 0);
        World.Commit();
        var order = Lineups.Choose(World.SquadOf(Club));
        Assert.Contains(star.Id, order.BattingOrder);
        Assert.DoesNotContain(order.BowlingPositions, over => over.PlayerId == star.Id);
    }

    /// <summary>He bats less well than the batsmen, and bowls less well than the bowlers.</summary>
    [Theory]
    [InlineData(9000, true, true), InlineData(5000, true, false), InlineData(3000, false, false)]
    public void A_bowler_who_bats_too_is_proposed_before_a_slightly_better_one_and_recommended_if_it_is_worth_it(int batting, bool plays, bool isWorthIt)
    {
        const int Batsmen = 6, Bowlers = 6;
        while (Club.PlayerIds.Count < 1 + Batsmen + Bowlers)
            new Squads(World).AddYouth(World.Clubs.Change(Club), stars: 1, days: 20 * Vantrel.Core.Player.DaysAYear);
        foreach (var (i, player) in World.PlayersOf(Club).Index())
            Make(player, batting: i is > 0 and <= Batsmen ? 11_000 : 1000, bowling: i is > Batsmen and <= Batsmen + Bowlers ? 10_000 : 0, i == 0 ? 9000 : 0);
        var newcomer = World.Squads.CreateFree(Role.AllRounder, stars: 9, years: 25);
        Make(newcomer, batting, bowling: 9000);
        World.Commit();
        Assert.Equal(plays, Lineups.Needs(World.AvailableOf(Club), World.CardOf(newcomer)));
        Assert.Equal(isWorthIt, World.MarketTips.IsFor(Club, newcomer));
    }

    void Make(Cricketer player, int batting, int bowling, int keeping = 0)
    {
        World.Cricketers.Change(player);
        (player.Form, player.Fitness, player.Experience, player.Fielding, player.Keeping) = (3500, Cricketer.UsualFitness, 0, 0, keeping);
        player.BattingSeam = player.BattingSpin = batting;
        player.BowlingMain = player.BowlingVariation = bowling;
    }

    /// <summary>The manager is asked once; all else of his plan stays.</summary>
    [Fact]
    public void A_bought_player_plays_and_bowls_if_his_manager_wants_it()
    {
        var page = Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
        World.Orders.Save(Club, 0, Orders.Usual, page.MatchOrder, page.SecondBattingMatchOrder);
        World.Managers.Change(Manager).FiveOvers.PlayerIds = World.Sixes.Of(Club).ConvertAll(one => one.Id);
        World.Commit();
        // an all-rounder, better than anybody whom a new club has
        var player = World.Cricketers[World.FirstAuction.Show(Manager)[1].Id];
        Game.Ask(ApiHelper.BuyFakeAuctionPlayer(player.Id, $"{Club.Money}"));
        Assert.Matches(@"He would bat at \d+ and bowl 4 overs, and .+ would make room for him\. In five-over matches he would play in place of .+\.", Role());
        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.IncludePlayer(player.Id)).Status);

        var now = Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
        foreach (var (order, before) in new[] { (now.MatchOrder, page.MatchOrder), (now.SecondBattingMatchOrder, page.SecondBattingMatchOrder) })
        {
            Assert.Null(LineupRules.Problem(order, Club.PlayerIds));
            Assert.Equal(4, order.BowlingPositions.Count(over => over.PlayerId == player.Id));
            Assert.Equal(16, order.BowlingPositions.Zip(before.BowlingPositions).Count(over => over.First.PlayerId == over.Second.PlayerId));
        }
        Assert.Contains(player, World.Sixes.Of(Club));
        Assert.Equal("", Role());

        string Role() => Game.Ask(ApiHelper.GetUniversalPopupDetails()).PopupList.Single(popup => popup.Type == NewsKind.AuctionWon).AuctionWonData.Role;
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
    public void A_batsman_who_comes_into_the_side_leaves_the_bowling_as_it_is()
    {
        var page = Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
        World.Orders.Save(Club, 0, Orders.Usual, page.MatchOrder, page.SecondBattingMatchOrder);
        var batsman = new Squads(World).AddYouth(World.Clubs.Change(Club), stars: 9, days: 25 * Vantrel.Core.Player.DaysAYear);
        (batsman.BattingSeam, batsman.BattingSpin, batsman.BowlingMain, batsman.BowlingVariation, batsman.Keeping) = (9000, 9000, 0, 0, 0);
        World.Commit();

        Assert.Equal("SUCCESS", Game.Ask(ApiHelper.IncludePlayer(batsman.Id)).Status);
        var now = Game.Ask(ApiHelper.MatchSetOrder(Next.Id)).MatchOrder;
        Assert.Contains(now.BattingPositions, place => place.PlayerId == batsman.Id);
        Assert.Equal(page.MatchOrder.BowlingPositions.ConvertAll(over => over.PlayerId), now.BowlingPositions.ConvertAll(over => over.PlayerId));
    }

    /// <param name="opener">Who has the new ball before.</param>
    [Theory]
    [InlineData("Right-arm fast", "Off break", 10)]
    [InlineData("Off break", "Right-arm fast", 7)]
    public void When_a_bowler_comes_into_the_side_the_new_ball_goes_to_seamers(string ofTheWorst, string ofTheNewcomer, int opener)
    {
        const int Batsmen = 6;
        foreach (var (i, player) in World.PlayersOf(Club).Index())
        {
            bool isWorst = i == LineupRules.Eleven - 1;
            if (i < Batsmen) Make(player, batting: 12_000, bowling: 0, keeping: i == 0 ? 9000 : 0);
            else Make(player, batting: 3000, bowling: isWorst ? 11_000 : i < LineupRules.Eleven ? 12_000 : 1000);
            player.BowlingStyle = isWorst ? ofTheWorst : i % 2 == 0 ? "Right-arm fast" : "Off break";
        }
        World.Commit();
        var page = Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
        int first = page.MatchOrder.BowlingPositions[0].PlayerId, other = World.PlayersOf(Club)[opener].Id;
        foreach (var over in page.MatchOrder.BowlingPositions)
            over.PlayerId = over.PlayerId == first ? other : over.PlayerId == other ? first : over.PlayerId;
        World.Orders.Save(Club, 0, Orders.Usual, page.MatchOrder, page.SecondBattingMatchOrder);
        var newcomer = new Squads(World).AddYouth(World.Clubs.Change(Club), stars: 9, days: 20 * Vantrel.Core.Player.DaysAYear);
        Make(newcomer, batting: 3000, bowling: 13_000);
        newcomer.BowlingStyle = ofTheNewcomer;
        World.Commit();

        Game.Ask(ApiHelper.IncludePlayer(newcomer.Id));
        var now = Game.Ask(ApiHelper.MatchSetOrder(Next.Id)).MatchOrder;
        Assert.Null(LineupRules.Problem(now, Club.PlayerIds));
        Assert.Equal(4, now.BowlingPositions.Count(over => over.PlayerId == newcomer.Id));
        Assert.All(now.BowlingPositions.Take(4), over => Assert.Equal("Seam", BowlingStyles.Kind(World.Cricketers[over.PlayerId].BowlingStyle)));
    }

    [Fact]
    public void A_better_bowler_takes_the_place_of_a_bowler_and_not_of_an_all_rounder()
    {
        const int AllRounder = 6;
        foreach (var (i, player) in World.PlayersOf(Club).Index())
        {
            if (i < AllRounder) Make(player, batting: 12_000, bowling: 0, keeping: i == 0 ? 9000 : 0);
            else if (i == AllRounder) Make(player, batting: 9000, bowling: 9000);
            else Make(player, batting: 3000, bowling: i < LineupRules.Eleven ? 12_000 : 1000);
        }
        var newcomer = new Squads(World).AddYouth(World.Clubs.Change(Club), stars: 9, days: 20 * Vantrel.Core.Player.DaysAYear);
        Make(newcomer, batting: 3000, bowling: 1000);
        World.Commit();
        var page = Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
        World.Orders.Save(Club, 0, Orders.Usual, page.MatchOrder, page.SecondBattingMatchOrder);
        Make(newcomer, batting: 3000, bowling: 13_000);
        World.Commit();

        string change = World.Inclusion.Tell(Club, newcomer);
        Assert.Contains("would make room for him", change);
        Assert.DoesNotContain(World.PlayersOf(Club)[AllRounder].Name, change);
    }

    [Fact]
    public void Whoever_was_bought_on_advice_is_offered_a_place()
    {
        const int Batsmen = 6, Stars = 4;
        foreach (var (i, player) in World.PlayersOf(Club).Index())
        {
            if (i < Batsmen) Make(player, batting: i < Stars ? 14_000 : 12_000, bowling: 0, keeping: i == 0 ? 9000 : 0);
            else Make(player, batting: 3000, bowling: i < LineupRules.Eleven ? 12_000 : 1000);
        }
        World.Commit();
        var page = Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
        World.Orders.Save(Club, 0, Orders.Usual, page.MatchOrder, page.SecondBattingMatchOrder);
        var newcomer = new Squads(World).AddYouth(World.Clubs.Change(Club), stars: 9, days: 20 * Vantrel.Core.Player.DaysAYear);
        Make(newcomer, batting: 12_600, bowling: 0);
        World.Commit();

        Assert.True(World.MarketTips.IsFor(Club, newcomer));
        Assert.Contains("would make room for him", World.Inclusion.Tell(Club, newcomer));
    }

    [Fact]
    public void Nobody_is_offered_a_place_in_which_a_better_player_steps_in()
    {
        foreach (var (i, player) in World.PlayersOf(Club).Index())
            Make(player, batting: i < 6 ? 12_000 : 3000, bowling: i < 6 ? 0 : 12_000, keeping: i == 0 ? 9000 : 0);
        World.Commit();
        var page = Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
        World.Orders.Save(Club, 0, Orders.Usual, page.MatchOrder, page.SecondBattingMatchOrder);
        World.Squads.Leave(World.Clubs.Change(Club), World.Cricketers[page.MatchOrder.BowlingPositions[0].PlayerId]);
        var newcomer = new Squads(World).AddYouth(World.Clubs.Change(Club), stars: 9, days: 20 * Vantrel.Core.Player.DaysAYear);
        Make(newcomer, batting: 3000, bowling: 6000);
        World.Commit();
        Assert.DoesNotContain("would bat", World.Inclusion.Tell(Club, newcomer));

        Make(newcomer, batting: 3000, bowling: 18_000);
        World.Commit();
        Assert.Contains("would bat", World.Inclusion.Tell(Club, newcomer));
    }

    [Fact]
    public void A_keeper_who_comes_into_the_side_gets_the_gloves_and_his_manager_reads_it()
    {
        var page = Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
        World.Orders.Save(Club, 0, Orders.Usual, page.MatchOrder, page.SecondBattingMatchOrder);
        var keeper = new Squads(World).AddYouth(World.Clubs.Change(Club), stars: 9, days: 25 * Vantrel.Core.Player.DaysAYear);
        (keeper.BattingSeam, keeper.BattingSpin, keeper.BowlingMain, keeper.BowlingVariation, keeper.Keeping) = (8000, 8000, 0, 0, 9000);
        World.Commit();

        Assert.Contains("and keep wicket", World.Inclusion.Tell(Club, keeper));
        Game.Ask(ApiHelper.IncludePlayer(keeper.Id));
        var now = Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
        Assert.All([now.MatchOrder, now.SecondBattingMatchOrder], order => Assert.Equal(keeper.Id, order.WicketKeeperId));
    }

    [Fact]
    public void Whoever_is_better_stays_in_the_side_however_tired_he_is_today()
    {
        var page = Game.Ask(ApiHelper.MatchSetOrder(Next.Id));
        World.Orders.Save(Club, 0, Orders.Usual, page.MatchOrder, page.SecondBattingMatchOrder);
        foreach (var player in World.PlayersOf(Club)) World.Cricketers.Change(player).Fitness = 500;
        var worst = page.MatchOrder.BattingOrder.Select(id => World.Cricketers[id]).MinBy(Ratings.Best)!;
        var newcomer = new Squads(World).AddYouth(World.Clubs.Change(Club), stars: .95f * Ratings.Best(worst), days: 25 * Vantrel.Core.Player.DaysAYear);
        newcomer.Fitness = 5900;
        World.Commit();
        Assert.DoesNotContain("would make room", World.Inclusion.Tell(Club, newcomer));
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
