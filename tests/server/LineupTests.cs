namespace Vantrel.Server.Tests;

/// <summary>
/// Tests how the server checks, keeps and proposes line-ups, and which player skills managers can see.
/// </summary>
public sealed class LineupTests : ManagerTests
{
    Club Club => OwnClub;

    ClubMatch NextMatch =>
        World.MatchesOf(Club.Id).Where(match => match.Status == MatchStatus.Future).MinBy(match => match.StartsAt)!;

    /// <summary>
    /// Saves the line-up that the server proposes for the next match, after applying <paramref name="change"/> to it.
    /// </summary>
    SaveLineupResponse Save(Action<MatchOrder> change)
    {
        var order = Game.Send(ApiHelper.GetLineup(NextMatch.Id)).BatFirstOrder;
        change(order);
        return Game.Send(ApiHelper.SaveLineup(NextMatch.Id, LineupForm.Of(order)));
    }

    public static TheoryData<string, Action<MatchOrder>> InvalidLineups =>
        new()
        {
            { "more player", order => order.BattingPositions.RemoveAt(3) },
            { "more player", order => order.BattingPositions[0].PlayerId = 1 },
            { "Captain", order => order.CaptainId = -1 },
            { "Wicket Keeper", order => order.WicketKeeperId = -1 },
            { "to over 7", order => order.PlannedOvers.RemoveAll(over => over.OverNumber == 7) },
            {
                "two overs in a row",
                order =>
                {
                    order.PlannedOvers[1].OverNumber = 3;
                    order.PlannedOvers[2].OverNumber = 2;
                }
            },
            {
                "the keeper can't",
                order => order.PlannedOvers.First(over => over.OverNumber == 9).PlayerId = order.WicketKeeperId
            },
        };

    [Theory, MemberData(nameof(InvalidLineups))]
    public void Invalid_lineup_is_rejected_with_a_reason(string words, Action<MatchOrder> spoil)
    {
        Assert.Contains(words, Save(spoil).Message);
        Assert.Null(World.Lineups.FindForMatch(Club, NextMatch.Id));
    }

    [Fact]
    public void Saving_a_lineup_shows_the_change_in_the_odds_of_winning()
    {
        var star = World.PlayersOf(Club).MaxBy(Ratings.Batting)!;
        ChangeWorld(() => World.Cricketers.Edit(star).BattingSeam = star.BattingSpin = 15_000);
        var first = Save(_ => { });
        var again = Save(_ => { });
        Assert.Equal(
            (first.OddsOfWinning, first.OddsOfWinning),
            (again.OddsOfWinningBeforeTheAction, again.OddsOfWinning)
        );
        var weaker = Save(order =>
        {
            int reserve = Club.PlayerIds.Except(order.BattingOrder).First();
            order.BattingPositions.Find(place => place.PlayerId == star.Id)!.PlayerId = reserve;
            foreach (var over in order.PlannedOvers.Where(over => over.PlayerId == star.Id))
                over.PlayerId = reserve;
            if (order.CaptainId == star.Id)
                order.CaptainId = reserve;
            if (order.WicketKeeperId == star.Id)
                order.WicketKeeperId = reserve;
        });
        Assert.Equal(first.OddsOfWinning, weaker.OddsOfWinningBeforeTheAction);
        Assert.InRange(weaker.OddsOfWinning, 1, first.OddsOfWinning - 1);
    }

    [Fact]
    public void Lineup_for_a_friendly_does_not_count_as_league_match_preparation()
    {
        int league = NextMatch.Id;
        var friendly = World.Challenges.Arrange(
            Friendlies.Kind,
            Club,
            World.Clubs.First(club => club != Club),
            new() { StartsAt = NextMatch.StartsAt + 1 }
        );
        World.Commit();
        var form = LineupForm.Of(Game.Send(ApiHelper.GetLineup(friendly.Id)).BatFirstOrder);
        Assert.False(Prepares(ApiHelper.SaveLineup(friendly.Id, form)));
        Assert.True(Prepares(ApiHelper.SaveLineup(league, form)));

        bool Prepares(ApiRequest<SaveLineupResponse> save) =>
            Game.Send(save).Preparation.Tasks.Find(task => task.PageName == PageNames.Lineup)!.Value == 1;
    }

    /// <summary>
    /// A manager with a default line-up doesn't have to save it again before each match, unless a better player has
    /// joined since.
    /// </summary>
    [Fact]
    public void Viewing_the_default_lineup_is_enough_to_prepare_a_match()
    {
        var page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        Assert.Equal(("SET LINE-UP", 0), Task());
        World.Lineups.Save(Club, 0, Lineups.Usual, page.BatFirstOrder, page.BowlFirstOrder);
        var star = new Squads(World).AddYouth(
            World.Clubs.Edit(Club),
            stars: 9,
            days: 25 * Vantrel.Core.Player.DaysAYear
        );
        World.Commit();
        Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        Assert.Equal(("SET LINE-UP", 0), Task());

        new Squads(World).DeletePlayer(World.Clubs.Edit(Club), star);
        World.Commit();
        Assert.Equal(("CHECK LINE-UP", 0), Task());
        Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        Assert.Equal(("SET LINE-UP", 1), Task());

        (string, int) Task()
        {
            var task = World.Preparations.CreateBar(Manager).Tasks.Find(task => task.PageName == PageNames.Lineup)!;
            return (task.Name, task.Value);
        }
    }

    [Fact]
    public void Match_follows_the_default_lineup_unless_it_has_its_own()
    {
        var page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        var form = LineupForm.Of(page.BatFirstOrder);
        form.IsDefault = true;
        Game.Send(ApiHelper.SaveLineup(NextMatch.Id, form));
        Assert.Equal((1, 1), Change(captain: 1));

        // saving another line-up for the alliance cup doesn't change the usual one, although both have the same eleven
        // players
        var usual = World.Lineups.Find(Club, Lineups.Usual)!.First;
        var other = World.Lineups.Find(Club, Lineups.Usual)!.First.Copy();
        other.CaptainId = other.BattingPositions[5].PlayerId;
        foreach (var order in new[] { usual, other })
            World.Lineups.Save(Club, 0, Lineups.ForAllianceCup, order, order);
        World.Commit();
        Assert.Equal(usual.CaptainId, World.Lineups.FindForMatch(Club, NextMatch.Id)!.First.CaptainId);

        Save(order => order.Toss = 1 - order.Toss);
        Assert.Equal((1, 2), Change(captain: 2));

        // changes the captain of the default line-up. Returns the places of two captains in the batting order: the next
        // match's, and the default line-up's
        (int, int) Change(int captain)
        {
            var order = Game.Send(ApiHelper.GetLineup(-1)).BatFirstOrder;
            order.CaptainId = order.BattingPositions[captain].PlayerId;
            Game.Send(ApiHelper.SaveDefaultLineup(LineupForm.Of(order)));
            return (Of(World.Lineups.FindForMatch(Club, NextMatch.Id)!), Of(World.Lineups.Find(Club, Lineups.Usual)!));

            int Of(SavedLineup kept) =>
                order.BattingPositions.FindIndex(place => place.PlayerId == kept.First.CaptainId);
        }
    }

    [Fact]
    public void Player_rested_for_the_next_match_is_expected_in_later_cup_matches()
    {
        var usual = Game.Send(ApiHelper.GetLineup(NextMatch.Id)).BatFirstOrder;
        var next = Game.Send(ApiHelper.GetLineup(NextMatch.Id)).BatFirstOrder;
        List<int> needed = [next.CaptainId, next.WicketKeeperId, .. next.PlannedOvers.Select(over => over.PlayerId)];
        var resting = next.BattingPositions.First(place => !needed.Contains(place.PlayerId));
        int restedId = resting.PlayerId;
        resting.PlayerId = Club.PlayerIds.First(id => !next.BattingOrder.Contains(id));
        ChangeWorld(() =>
        {
            World.Lineups.Save(Club, 0, Lineups.Usual, usual, usual);
            World.Lineups.Save(Club, NextMatch.Id, Lineups.Usual, next, next);
        });
        var cups = World.MatchKinds.Find<Tournaments>();
        Assert.Equal((false, true), (IsIn(World.Lineups.ElevenOf(Club)), IsIn(World.Lineups.ElevenOf(Club, cups))));

        bool IsIn(List<Player> eleven) => eleven.Exists(player => player.Id == restedId);
    }

    [Fact]
    public void Toss_decision_of_the_default_lineup_adapts_to_each_pitch()
    {
        var later = World
            .MatchesOf(Club.Id)
            .Where(match => match.Status == MatchStatus.Future && match.HomeId != NextMatch.HomeId)
            .MinBy(match => match.StartsAt)!;
        ChangeWorld(() =>
        {
            World.Clubs.Edit(World.Clubs[NextMatch.HomeId]).PitchId = Pitches.Green;
            World.Clubs.Edit(World.Clubs[later.HomeId]).PitchId = Pitches.Crumbling;
        });
        foreach (var match in new[] { later, NextMatch, later, NextMatch })
        {
            var order = Game.Send(ApiHelper.GetLineup(match.Id)).BatFirstOrder;
            order.SetAggressionValues(AutoLineup.DefaultBattingPlan(hasExtremes: true));
            order.Toss = match == NextMatch ? 1 : 0;
            var form = LineupForm.Of(order);
            form.IsDefault = true;
            Assert.Equal("SUCCESS", Game.Send(ApiHelper.SaveLineup(match.Id, form)).Status);
        }
        Assert.Equal(
            (1, 0),
            (
                World.Lineups.FindForMatch(Club, NextMatch.Id)!.First.Toss,
                World.Lineups.FindForMatch(Club, later.Id)!.First.Toss
            )
        );
        Assert.False(Game.Send(ApiHelper.GetLineup(later.Id)).IsForThisMatchAlone);
    }

    [Fact]
    public void Lineups_for_friendlies_do_not_replace_the_default_lineup()
    {
        var friendly = World.Challenges.Arrange(
            Friendlies.Kind,
            Club,
            World.Clubs.First(club => club != Club),
            new() { StartsAt = NextMatch.StartsAt + 1 }
        );
        World.Commit();
        // as long as there is no default line-up, saving a line-up for any match also makes it the default
        Assert.Equal((false, false), (IsAlone(friendly.Id), IsAlone(NextMatch.Id)));
        Game.Send(ApiHelper.SaveDefaultLineup(LineupForm.Of(Game.Send(ApiHelper.GetLineup(-1)).BatFirstOrder)));
        Assert.Equal((true, false), (IsAlone(friendly.Id), IsAlone(NextMatch.Id)));
        // the line-up for a cup match also applies to that match alone, unless it includes a new player who is better
        // than those in the default one
        var cup = World.ClubMatches.Arrange(
            World.MatchKinds.Find<Tournaments>().Name,
            Club,
            World.Clubs.First(club => club != Club),
            NextMatch.StartsAt + 1
        );
        World.Commit();
        Assert.True(IsAlone(cup.Id));
        var star = new Squads(World).AddYouth(
            World.Clubs.Edit(Club),
            stars: 9,
            days: 25 * Vantrel.Core.Player.DaysAYear
        );
        World.Commit();
        Assert.Equal((true, false), (IsAlone(friendly.Id), IsAlone(cup.Id)));
        new Squads(World).DeletePlayer(World.Clubs.Edit(Club), star);
        World.Commit();
        Save(order => order.Toss = 1 - order.Toss);
        Assert.True(IsAlone(NextMatch.Id));

        bool IsAlone(int match) => Game.Send(ApiHelper.GetLineup(match)).IsForThisMatchAlone;
    }

    [Fact]
    public void Lineup_saved_for_seam_pitches_is_used_only_there()
    {
        var page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        // the proposed toss decision is to bowl, because the batsmen can't slog yet and do better in a chase
        Assert.Equal(1, page.BatFirstOrder.Toss);
        // the saved toss decision is to bowl. On a crumbling pitch, which helps spinners later on, the side bats first
        // instead, unless its batsmen never slog
        (int, string, bool, int)[] cases =
        [
            (Pitches.Flat, Lineups.Usual, true, 1),
            (Pitches.Green, Lineups.ForSeam, true, 1),
            (Pitches.Crumbling, Lineups.Usual, true, 0),
            (Pitches.Crumbling, Lineups.Usual, false, 1),
        ];
        foreach (var (pitch, plays, slogs, toss) in cases)
        {
            page.BatFirstOrder.SetAggressionValues(AutoLineup.DefaultBattingPlan(slogs));
            page.BatFirstOrder.Toss = 1;
            foreach (string kind in new[] { Lineups.Usual, Lineups.ForSeam })
                World.Lineups.Save(Club, 0, kind, page.BatFirstOrder, page.BowlFirstOrder);
            World.Clubs.Edit(World.Clubs[NextMatch.HomeId]).PitchId = pitch;
            World.Commit();
            page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
            var loaded = Game.Send(ApiHelper.GetDefaultLineup(NextMatch.Id, plays)).BatFirstOrder;
            Assert.Equal((plays, toss, toss), (page.LineupType, page.BatFirstOrder.Toss, loaded.Toss));
        }
    }

    [Fact]
    public void Toss_decision_proposed_for_a_pitch_does_not_replace_the_default()
    {
        SaveLineup(Pitches.Sporting, order => order.Toss = 0);
        // for the green pitch, the server proposes bowling first. The manager saves this line-up unchanged
        SaveLineup(Pitches.Green, order => Assert.Equal(1, order.Toss));
        Assert.Equal(0, Game.Send(ApiHelper.GetLineup(-1)).BatFirstOrder.Toss);
        SaveLineup(Pitches.Sporting, order => Assert.Equal(0, order.Toss));

        void SaveLineup(int pitch, Action<MatchOrder> change)
        {
            ChangeWorld(() => World.Clubs.Edit(World.Clubs[NextMatch.HomeId]).PitchId = pitch);
            var page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
            var order =
                World.Lineups.Find(Club, Lineups.Usual) == null
                    ? page.BatFirstOrder
                    : Game.Send(ApiHelper.GetDefaultLineup(NextMatch.Id, Lineups.Usual)).BatFirstOrder;
            change(order);
            var form = LineupForm.Of(order);
            form.IsDefault = true;
            Assert.Equal("SUCCESS", Game.Send(ApiHelper.SaveLineup(NextMatch.Id, form)).Status);
        }
    }

    [Fact]
    public void Only_unchanged_batting_plans_are_updated_with_the_managers_level()
    {
        var page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        Game.Send(ApiHelper.SaveDefaultLineup(LineupForm.Of(page.BatFirstOrder)));
        page.BatFirstOrder.SetAggressionValues([Aggression.Defensive]);
        Game.Send(ApiHelper.SaveLineup(NextMatch.Id, LineupForm.Of(page.BatFirstOrder)));
        ChangeWorld(() => World.Reputations.Earn(Manager, Reputations.PointsOf(Aggression.ExtremesLevel), ""));
        Assert.Equal(AutoLineup.DefaultBattingPlan(hasExtremes: true), Plan(-1));
        Assert.Equal(page.BatFirstOrder.GetAggressionValues(), Plan(NextMatch.Id));

        List<int> Plan(int match) => Game.Send(ApiHelper.GetLineup(match)).BatFirstOrder.GetAggressionValues();
    }

    /// <summary>The batting order and the bowler of each over must be the saved ones.</summary>
    [Fact]
    public void Next_match_follows_the_saved_lineup()
    {
        MatchOrder saved = new();
        Assert.Equal(
            "SUCCESS",
            Save(order =>
            {
                foreach (var place in order.BattingPositions)
                    place.Position = 12 - place.Position;
                saved = order;
            }).Status
        );
        int id = NextMatch.Id;
        while (World.Matches[id].Status != MatchStatus.Ended)
            TestServer.Advance(TimeSpan.FromMinutes(1));

        var cards = Game.Send(ApiHelper.GetMatch(id)).Match;
        bool batsFirst = cards.FirstInnings.BattingTeamId == Club.Id;
        var (batting, bowling) = batsFirst
            ? (cards.FirstInnings, cards.SecondInnings)
            : (cards.SecondInnings, cards.FirstInnings);
        Assert.Equal(
            saved.BattingPositions.OrderBy(place => place.Position).Select(place => place.PlayerId),
            batting.BattingScoreCard.Select(batsman => batsman.PlayerId)
        );
        Assert.All(
            bowling.BowlingScoreCard.SelectMany(bowler => bowler.OverNumbers.Select(over => (over, bowler.PlayerId))),
            bowled =>
                Assert.Equal(
                    saved.PlannedOvers.Single(over => over.OverNumber == bowled.over).PlayerId,
                    bowled.PlayerId
                )
        );
        var ranks = Game.Send(ApiHelper.GetPlayerLeagueRank()).PlayerRanks;
        Assert.Contains(ranks, rank => int.TryParse(rank.BattingRank, out _));
    }

    /// <summary>
    /// The rest of the line-up stays unchanged, and the missing player's place is restored on his return.
    /// </summary>
    [Fact]
    public void Substitute_takes_over_the_missing_players_batting_position_and_overs()
    {
        MatchOrder saved = new();
        Save(order => saved = order);
        var missing = World.Cricketers.Edit(World.Cricketers[saved.PlannedOvers[0].PlayerId]);
        missing.StudiedTrait = "dasher";
        missing.StudiesUntil = World.Now + 100 * WorldClock.Day;
        World.Commit();
        var page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        Assert.Equal(missing.Name, page.StudentName);
        var current = page.BatFirstOrder;
        int substitute = current.PlannedOvers[0].PlayerId;
        Assert.DoesNotContain(saved.BattingPositions, place => place.PlayerId == substitute);
        Assert.Equal(Places(saved).Select(id => id == missing.Id ? substitute : id), Places(current));

        World.Cricketers.Edit(missing).StudiedTrait = "";
        missing.StudiesUntil = 0;
        World.Commit();
        Assert.Equal(Places(saved), Places(Game.Send(ApiHelper.GetLineup(NextMatch.Id)).BatFirstOrder));

        static IEnumerable<int> Places(MatchOrder order) =>
            [
                .. order.BattingPositions.OrderBy(place => place.Position).Select(place => place.PlayerId),
                .. order.PlannedOvers.OrderBy(over => over.OverNumber).Select(over => over.PlayerId),
            ];
    }

    [Fact]
    public void Bowler_who_replaces_an_opening_all_rounder_bats_last()
    {
        MatchOrder saved = new();
        Save(order =>
        {
            // makes the opening bowler the first batsman
            var first = order.BattingPositions.Single(place => place.Position == 1);
            var own = order.BattingPositions.Single(place => place.PlayerId == order.PlannedOvers[0].PlayerId);
            (first.PlayerId, own.PlayerId) = (own.PlayerId, first.PlayerId);
            saved = order;
        });
        List<int> eleven = [.. saved.BattingOrder];
        foreach (var player in Club.PlayerIds.Select(id => World.Cricketers.Edit(World.Cricketers[id])))
            player.BattingSeam = player.BattingSpin = eleven.Contains(player.Id) ? 5000 : 0;
        var missing = World.Cricketers[eleven[0]];
        missing.StudiedTrait = "dasher";
        missing.StudiesUntil = World.Now + 100 * WorldClock.Day;
        World.Commit();
        var current = Game.Send(ApiHelper.GetLineup(NextMatch.Id)).BatFirstOrder;
        Assert.Equal([.. eleven.Skip(1), current.PlannedOvers[0].PlayerId], current.BattingOrder);
    }

    /// <summary>
    /// The six for five-over matches include three bowlers, but a full innings needs five, and a wicket-keeper.
    /// </summary>
    [Fact]
    public void Eleven_built_around_the_six_includes_enough_bowlers_and_a_keeper()
    {
        var six = World.FiveOverSides.Of(Club);
        World.Managers.Edit(Manager).FiveOvers.PlayerIds = six.ConvertAll(one => one.Id);
        World.Commit();
        var squad = World.EligiblePlayersOf(Club);
        var eleven = World.FiveOverSides.Of(Club, LineupRules.Eleven);
        Assert.Empty(six.Except(eleven));
        Assert.Empty(
            squad
                .OrderByDescending(Ratings.Bowling)
                .Take(LineupRules.MinBowlers)
                .Append(squad.MaxBy(Ratings.Keeping)!)
                .Except(eleven)
        );
    }

    [Fact]
    public void Members_see_skill_progress_of_their_own_players_but_not_of_others()
    {
        Assert.Equal(-1, Own().SubLevels.BowlingMain);
        World.Managers.Edit(Manager).MemberUntil = World.Clock.Unix + 1000;
        World.Commit();
        Assert.InRange(Own().SubLevels.BowlingMain, 0, 3);
        var other = Game.Send(ApiHelper.GetPlayerList(NextMatch.OpponentOf(Club.Id))).Players[0];
        Assert.Equal(("", -99), (other.PlayerSkills.BowlingMain, other.SubLevels.BowlingMain));
        var expected = Game.Send(ApiHelper.GetMatch(NextMatch.Id)).Match.SidesOf(Club.Id);
        Assert.All(expected.Own.Players, player => Assert.NotEqual("", player.PlayerSkills.BowlingMain));
        foreach (
            var others in new[]
            {
                expected.Opponent.Players,
                Game.Send(ApiHelper.GetLineup(NextMatch.Id)).OpponentBattingOrder,
            }
        )
            Assert.All(others, player => Assert.Equal("", player.PlayerSkills.BowlingMain));

        Player Own() => Game.Send(ApiHelper.GetPlayerList(0)).Players[0];
    }
}
