using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Line-ups from the page to the match.</summary>
public sealed class OrdersTests : ClubTests
{
    public OrdersTests() => JoinLeague();

    Club Club => Own;

    LeagueMatch NextMatch => World.Matches.Where(match => match.Status == MatchStatus.Future && match.Has(Club.Id)).MinBy(match => match.Round)!;

    void OpenLineup(int matchId) => OpenLineup(() => Go(new ToSetOrder(matchId)));

    void OpenLineup(Action lead)
    {
        Game.Preferences.SetInt("setorder_new_tutorial_shown", 1);
        lead();
        Play.Until(() => Play.Screen.FindDeep<LineupView>() is { Part.HasContents: true });
        Play.Wait(1);
    }

    [Fact]
    public void He_sees_who_will_play_against_him()
    {
        (int id, int opponent) = (NextMatch.Id, NextMatch.OpponentOf(Club.Id));
        OpenLineup(id);
        Play.Tap(Play.Screen.FindDeep<LineupView>()!.Match.Opponent);
        Play.Until(() => Play.Screen.FindDeep<OpponentSideView>() != null);
        string[] squad = [.. World.Clubs[opponent].PlayerIds.Select(player => World.Cricketers[player].Name.Split(' ')[^1])];
        Play.Until(() => squad.Count(Play.Says) >= 5);
    }

    [Fact]
    public void Whoever_still_looks_at_his_lineup_when_the_match_begins_hears_of_no_refusal()
    {
        var match = NextMatch;
        OpenLineup(match.Id);
        Turn(TimeSpan.FromSeconds(World.Clock.SecondsTo(match.StartsAt) + 1));
        Play.Screen.Guarded(() => Game.Server.Hear(Rooms.OfManager(Game.Manager.UserId), new()));
        Play.Wait(1);
        Assert.False(Play.Says("your line-up stands"));
    }

    [Fact]
    public void Whoever_follows_old_news_to_his_lineup_is_led_on_to_the_match()
    {
        var match = NextMatch;
        Turn(TimeSpan.FromSeconds(World.Clock.SecondsTo(match.StartsAt) + 1));
        Go(new ToSetOrder(match.Id));
        Play.See("your line-up stands");
        Play.Tap("To the match");
        Play.Until(() => Game.Page!.Way is ToLiveMatch);
    }

    [Fact]
    public void Whoever_saves_his_lineup_in_the_last_moment_comes_to_his_match_and_hears_of_no_changes_that_came_too_late()
    {
        var match = NextMatch;
        Turn(TimeSpan.FromSeconds(World.Clock.SecondsTo(match.StartsAt) - 30));
        OpenLineup(match.Id);
        Play.Tap(Play.Screen.FindDeep<ElevenStep>()!.Toss.Children[0]);
        Play.Tap("Bowling");
        Play.Tap("Save line-up", wanted: "Keep it for other matches");
        lock (World.Gate)
        {
            Play.Lag = 60;
            Play.Tap(Play.Screen.FindDeep<SaveLineupView>()!.Save);
            Play.Wait(40);
            Assert.False(Play.Says("without these changes"));
        }
        Play.Lag = 0;
        Play.Until(() => Game.Page!.Way is ToMatch { Id: var id } && id == match.Id);
    }

    [Fact]
    public void Whoever_has_looked_at_a_lineup_that_stands_finds_that_done_and_goes_on_with_the_preparation()
    {
        OpenLineup(-1);
        Play.Tap(Play.Screen.FindDeep<ElevenStep>()!.Toss.Children[0]);
        Play.Tap("Bowling");
        Play.Tap("Save line-up", wanted: "Keep it for other matches");
        Play.Tap(Play.Screen.FindDeep<SaveLineupView>()!.Save);
        Play.Until(() => Play.Screen.FindDeep<LineupView>() == null);
        Change(() => World.Managers.Change(Manager).Prepared = new());
        Play.Screen.Guarded(Game.Home.Outdate);
        Play.Until(() => Done == 0);
        OpenLineup(() =>
        {
            Play.Screen.Guarded(() => Game.Page!.Run(() => Game.Page!.TellPreparation()));
            Play.Tap("CHECK LINE-UP");
        });
        Play.Press(Key.Escape);
        Play.Until(() => Play.Screen.FindDeep<PreparationView>() is { } preparation && preparation.Tasks.Single(task => task.Kind == Chore.Lineup).IsDone);
        // sooner than home would ask by itself
        Play.Wait(1);
        Assert.True(Done > 0);
    }

    /// <summary>Of the preparation, as home shows it.</summary>
    float? Done => Game.Home.Data?.PreparationBarData.PreparationBarFillPercentage;

    [Fact]
    public void A_match_is_played_by_the_orders_that_the_manager_has_left()
    {
        int id;
        lock (World.Gate) id = NextMatch.Id;
        OpenLineup(id);
        Play.Tap(Play.Screen.FindDeep<ElevenStep>()!.Toss.Children[0]);
        Play.Tap("Batting");
        var step = Play.Screen.FindDeep<BattingStep>()!;
        Play.Screen.Focus.Set(step.Places.Children[10], byKey: true);
        for (int i = 0; i < 10; i++) Play.Press(Key.Up, shift: true);
        int opener = step.Players.First().Id;
        Play.Tap("Next: bowling");
        Play.Tap("Save line-up");
        Play.See("Keep it for other matches");
        Play.Tap(Play.Screen.FindDeep<SaveLineupView>()!.Save);
        Play.Until(() => Play.Screen.FindDeep<LineupView>() == null);

        lock (World.Gate)
        {
            var order = World.Orders.Of(Club, World.Matches[id], World.SquadOf(Club), new());
            Assert.Equal(opener, order.BattingPositions.Single(place => place.Position == 1).PlayerId);
            Assert.Equal(0, order.Toss);
            // nobody has planned the chase otherwise
            var chase = World.Orders.ForMatch(Club, id)!.Second;
            Assert.Equal(order.BattingOrder, chase.BattingOrder);
            Assert.All(chase.GetAggressionValues(), level => Assert.Equal(BattingGround.Auto, level));
            Assert.NotNull(World.Orders.Kept(Club, Orders.Usual));
        }
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Who_leaves_the_club_while_he_is_lined_up_leaves_his_place_to_whom_the_manager_wants_or_who_is_next(bool hasChanged)
    {
        OpenLineup(NextMatch.Id);
        if (hasChanged) Play.Tap(Play.Screen.FindDeep<ElevenStep>()!.Toss.Children[0]);
        Play.Tap("Bowling");
        Play.Tap("Save line-up", wanted: "Keep it for other matches");
        var saving = Play.Screen.FindDeep<SaveLineupView>()!;
        int gone = saving.Photo.Places[3].Player!.Id;
        Change(() => World.Squads.Transfer(World.Cricketers.Change(World.Cricketers[gone]), Club, World.Clubs[NextMatch.OpponentOf(Club.Id)]));
        Await(() => saving.Photo.Places[3].Player?.Id != gone);
        if (hasChanged)
        {
            Play.Tap(saving.Save);
            Play.See("1 place is free");
            Assert.Null(Play.Screen.FindDeep<TeamPhoto>()!.Places[3].Player);
            return;
        }
        var side = saving.Photo.Places.Select(place => place.Player!.Id).ToList();
        Play.Tap(saving.Save);
        Play.Until(() => Play.Screen.FindDeep<LineupView>() == null);
        lock (World.Gate) Assert.Equal(side, World.Orders.ForMatch(Club, NextMatch.Id)!.First.BattingPositions.Select(place => place.PlayerId));
    }

    [Fact]
    public void Somebody_better_than_the_kept_side_is_named_at_home_and_comes_with_the_best_eleven()
    {
        string star = "", advice = "";
        Change(() =>
        {
            var squad = World.SquadOf(Club);
            World.Orders.Save(Club, 0, Orders.Usual, Lineups.Choose(squad), Lineups.Choose(squad));
            star = new Squads(World).AddYouth(World.Clubs.Change(Club), stars: 9, days: 25 * Player.DaysAYear).Name;
            advice = World.Inclusion.AdviceFor(Club, NextMatch);
        });
        Assert.StartsWith(star, advice);
        Go(new ToHome());
        OpenLineup(() => Play.Tap(advice));
        Assert.DoesNotContain(Play.Screen.FindDeep<TeamPhoto>()!.Places, place => place.Player?.Name == star);
        Play.See($"{advice}.");
        Assert.Contains(Play.Screen.FindDeep<BenchCard>()!.All().OfType<Label>(), label => label.Text.EndsWith(star.Split(' ')[^1]));
        Play.Tap("Load");
        Play.Tap("Best eleven now");
        Play.Until(() => Play.Screen.FindDeep<TeamPhoto>()!.Places.Any(place => place.Player?.Name == star));
    }

    [Fact]
    public void The_best_eleven_takes_the_place_of_the_side_that_stood_there_and_not_of_the_usual_one()
    {
        Change(() =>
        {
            World.Managers.Change(Manager).MemberUntil = long.MaxValue;
            var order = Lineups.Choose(World.SquadOf(Club));
            foreach (string kind in new[] { Orders.Usual, Orders.ForSpin }) World.Orders.Save(Club, 0, kind, order, order.Copy());
        });
        Go(new ToHome());
        Play.Until(() => Game.Manager.IsMember);
        OpenLineup(-1);
        foreach (string kept in new[] { "For crumbling pitches", "Best eleven now" })
        {
            Play.Tap("Load", wanted: kept);
            Play.Tap(kept, () => Play.Screen.FindDeep<KeptLineupsView>() == null);
        }
        Play.Tap("Bowling");
        Play.Tap("Save line-up", wanted: "Keep it for other matches");
        Assert.Equal(Orders.ForSpin, Kind);

        // whoever goes back to change something needn't say again what it is for
        Play.Screen.FindDeep<SaveLineupView>()!.Kinds!.Choose(0);
        Play.Press(Key.Escape);
        Play.Until(() => Play.Screen.FindDeep<SaveLineupView>() == null);
        Play.Tap("Save line-up", wanted: "Keep it for other matches");
        Assert.Equal(Orders.Usual, Kind);
    }

    string Kind => Orders.Kinds[Play.Screen.FindDeep<SaveLineupView>()!.Kinds!.Chosen].Type;

    [Fact]
    public void Changes_are_asked_for_before_they_are_lost()
    {
        OpenLineup(-1);
        Play.Tap(Play.Screen.FindDeep<ElevenStep>()!.Toss.Children[0]);
        Play.Press(Key.Escape);
        Play.See("Quit line-up?");
        Play.Tap("Cancel");
        Assert.NotNull(Play.Screen.FindDeep<LineupView>());
        Play.Press(Key.Escape);
        Play.Tap("Yes");
        Play.Until(() => Play.Screen.FindDeep<LineupView>() == null);
        lock (World.Gate) Assert.Null(World.Orders.Kept(Club, Orders.Usual));
    }
}
