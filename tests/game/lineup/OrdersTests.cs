/*
 * Plays the game's screen through Play against a live server world, then checks what the page
 * shows and what World.Orders holds. A test usually opens the line-up with an OpenLineup overload,
 * which waits for the page to load, and taps its way through the steps; to save, it goes by the
 * bowling step and the save popup. Change edits the world directly and Turn moves its clock, while
 * Play.Wait and Play.Until let the game catch up. Where a test locks World.Gate, the server can't
 * work on the world in the meantime.
 */
using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests line-ups against a real server, from their page to the match.</summary>
public sealed class OrdersTests : ClubTests
{
    /// <summary>
    /// xUnit creates a new instance for each test and each InlineData case, so each begins in a
    /// league. NextMatch depends on this: without a future match it would be null.
    /// </summary>
    public OrdersTests() => JoinLeague();

    Club Club => Own;

    /// <summary>
    /// Searched anew at each use. Tests that move the clock past the start keep the match in a
    /// local first, so that they go on with the same one.
    /// </summary>
    LeagueMatch NextMatch => World.Matches.Where(match => match.Status == MatchStatus.Future && match.Has(Club.Id)).MinBy(match => match.Round)!;

    /// <summary>
    /// Tests that need no particular match pass -1.
    /// </summary>
    void OpenLineup(int matchId) => OpenLineup(() => Go(new ToSetOrder(matchId)));

    /// <summary>
    /// The lead is whatever opens the page: a link, a tap on advice or the list of tasks. On return
    /// the contents are loaded, so callers can look up its steps at once.
    /// </summary>
    void OpenLineup(Action lead)
    {
        Game.Preferences.SetInt("setorder_new_tutorial_shown", 1);
        lead();
        Play.Until(() => Play.Screen.FindDeep<LineupView>() is { Part.HasContents: true });
        Play.Wait(1);
    }

    [Fact]
    public void Lineup_page_shows_the_opponents_players()
    {
        (int id, int opponent) = (NextMatch.Id, NextMatch.OpponentOf(Club.Id));
        OpenLineup(id);
        Play.Tap(Play.Screen.FindDeep<LineupView>()!.Match.Opponent);
        Play.Until(() => Play.Screen.FindDeep<OpponentSideView>() != null);
        // Only last names are compared, so "Ann Lee" is searched as "Lee". Five hits are enough,
        // as the squad can have more players than the page shows.
        string[] squad = [.. World.Clubs[opponent].PlayerIds.Select(player => World.Cricketers[player].Name.Split(' ')[^1])];
        Play.Until(() => squad.Count(Play.Says) >= 5);
    }

    [Fact]
    public void Open_lineup_shows_no_refusal_when_its_match_begins()
    {
        var match = NextMatch;
        OpenLineup(match.Id);
        // One second past the start: with 600 seconds left, the clock moves by 601.
        Turn(TimeSpan.FromSeconds(World.Clock.SecondsTo(match.StartsAt) + 1));
        // News for the manager makes the open page ask for its data again. The wait then gives a
        // refusal time to appear, as its absence proves nothing before that.
        Play.Screen.Guarded(() => Game.Server.Hear(Rooms.OfManager(Game.Manager.UserId), new()));
        Play.Wait(1);
        Assert.False(Play.Says("your line-up stands"));
    }

    [Fact]
    public void Outdated_link_to_a_lineup_leads_to_the_match_instead()
    {
        var match = NextMatch;
        Turn(TimeSpan.FromSeconds(World.Clock.SecondsTo(match.StartsAt) + 1));
        Go(new ToSetOrder(match.Id));
        Play.See("your line-up stands");
        Play.Tap("To the match");
        Play.Until(() => Game.Page!.Route is ToLiveMatch);
    }

    [Fact]
    public void Lineup_saved_at_the_last_moment_leads_to_its_match_without_warning()
    {
        var match = NextMatch;
        Turn(TimeSpan.FromSeconds(World.Clock.SecondsTo(match.StartsAt) - 30));
        OpenLineup(match.Id);
        Play.Tap(Play.Screen.FindDeep<ElevenStep>()!.Toss.Children[0]);
        Play.Tap("Bowling");
        Play.Tap("Save line-up", wanted: "Keep it for other matches");
        // While the test holds the gate, the server can't answer the save. The wait of 40 seconds
        // is longer than the 30 left, so the start passes with the answer still pending. The
        // warning has to be checked in here, before the answer arrives.
        lock (World.Gate)
        {
            // Lets the game's time go on during the unanswered save, for longer than the 40
            // seconds waited below.
            Play.Lag = 60;
            Play.Tap(Play.Screen.FindDeep<SaveLineupView>()!.Save);
            Play.Wait(40);
            Assert.False(Play.Says("without these changes"));
        }
        Play.Lag = 0;
        Play.Until(() => Game.Page!.Route is ToMatch { Id: var id } && id == match.Id);
    }

    [Fact]
    public void Checking_a_saved_lineup_counts_as_match_preparation()
    {
        OpenLineup(-1);
        Play.Tap(Play.Screen.FindDeep<ElevenStep>()!.Toss.Children[0]);
        Play.Tap("Bowling");
        Play.Tap("Save line-up", wanted: "Keep it for other matches");
        Play.Tap(Play.Screen.FindDeep<SaveLineupView>()!.Save);
        Play.Until(() => Play.Screen.FindDeep<LineupView>() == null);
        // The preparation begins only after the save, so that the later look at the line-up is
        // what completes the task.
        Change(() => World.Managers.Change(Manager).Prepared = new());
        Play.Screen.Guarded(Game.Home.Outdate);
        // Done is null until home has loaded, and null == 0 is false, so this waits for loaded
        // data too.
        Play.Until(() => Done == 0);
        OpenLineup(() =>
        {
            Play.Screen.Guarded(() => Game.Page!.Run(() => Game.Page!.TellPreparation()));
            Play.Tap("CHECK LINE-UP");
        });
        // Leaves without saving: looking at the saved line-up is enough for the task.
        Play.Press(Key.Escape);
        Play.Until(() => Play.Screen.FindDeep<PreparationView>() is { } preparation && preparation.Tasks.Single(task => task.Kind == Chore.Lineup).IsDone);
        // sooner than home updates automatically
        Play.Wait(1);
        Assert.True(Done > 0);
    }

    /// <summary>The completed part of the match preparation that home shows, from 0 to 1. Null until home has loaded.</summary>
    float? Done => Game.Home.Data?.PreparationBarData.PreparationBarFillPercentage;

    [Fact]
    public void Match_uses_the_batting_order_and_toss_that_the_manager_saved()
    {
        int id;
        lock (World.Gate) id = NextMatch.Id;
        OpenLineup(id);
        Play.Tap(Play.Screen.FindDeep<ElevenStep>()!.Toss.Children[0]);
        Play.Tap("Batting");
        var step = Play.Screen.FindDeep<BattingStep>()!;
        // Index 10 is the last of eleven places, so ten moves up bring that batsman from 11 to 1.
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
            // Positions count from 1, unlike the indexes of the places on the page.
            Assert.Equal(opener, order.BattingPositions.Single(place => place.Position == 1).PlayerId);
            Assert.Equal(0, order.Toss);
            // the line-up for batting second is the same, as the manager hasn't changed it
            var chase = World.Orders.ForMatch(Club, id)!.Second;
            Assert.Equal(order.BattingOrder, chase.BattingOrder);
            Assert.All(chase.GetAggressionValues(), level => Assert.Equal(BattingGround.Auto, level));
            // The line-up was saved for one match, yet it's also kept as the usual one.
            Assert.NotNull(World.Orders.Kept(Club, Orders.Usual));
        }
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Player_who_leaves_the_club_is_replaced_unless_the_lineup_was_changed(bool hasChanged)
    {
        OpenLineup(NextMatch.Id);
        if (hasChanged) Play.Tap(Play.Screen.FindDeep<ElevenStep>()!.Toss.Children[0]);
        Play.Tap("Bowling");
        Play.Tap("Save line-up", wanted: "Keep it for other matches");
        var saving = Play.Screen.FindDeep<SaveLineupView>()!;
        int gone = saving.Photo.Places[3].Player!.Id;
        Change(() => World.Squads.Transfer(World.Cricketers.Change(World.Cricketers[gone]), Club, World.Clubs[NextMatch.OpponentOf(Club.Id)]));
        // An empty place gives null, which also differs from the sold player's ID. The wait
        // therefore ends in both cases, replaced or left free.
        Await(() => saving.Photo.Places[3].Player?.Id != gone);
        if (hasChanged)
        {
            Play.Tap(saving.Save);
            Play.See("1 place is free");
            Assert.Null(Play.Screen.FindDeep<TeamPhoto>()!.Places[3].Player);
            return;
        }
        // Read after the replacement but before the save, which closes the popup. The saved
        // batting order must match it place by place.
        var side = saving.Photo.Places.Select(place => place.Player!.Id).ToList();
        Play.Tap(saving.Save);
        Play.Until(() => Play.Screen.FindDeep<LineupView>() == null);
        lock (World.Gate) Assert.Equal(side, World.Orders.ForMatch(Club, NextMatch.Id)!.First.BattingPositions.Select(place => place.PlayerId));
    }

    [Fact]
    public void Home_recommends_a_player_who_is_better_than_the_saved_lineup()
    {
        string star = "", advice = "";
        Change(() =>
        {
            var squad = World.SquadOf(Club);
            // Saved before the new player joins, so the line-up can't include him and the advice
            // has a reason to name him.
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
    public void Best_eleven_is_saved_in_place_of_the_lineup_that_was_open()
    {
        Change(() =>
        {
            World.Managers.Change(Manager).MemberUntil = long.MaxValue;
            var order = Lineups.Choose(World.SquadOf(Club));
            foreach (string kind in new[] { Orders.Usual, Orders.ForSpin }) World.Orders.Save(Club, 0, kind, order, order.Copy());
        });
        Go(new ToHome());
        // The page is opened only once the game itself knows of the membership, which was changed
        // in the world alone.
        Play.Until(() => Game.Manager.IsMember);
        OpenLineup(-1);
        // The order matters: the first load selects the kind ForSpin, and the best eleven, being
        // no saved kind, leaves that selection as it is.
        foreach (string kept in new[] { "For crumbling pitches", "Best eleven now" })
        {
            Play.Tap("Load", wanted: kept);
            Play.Tap(kept, () => Play.Screen.FindDeep<KeptLineupsView>() == null);
        }
        Play.Tap("Bowling");
        Play.Tap("Save line-up", wanted: "Keep it for other matches");
        Assert.Equal(Orders.ForSpin, Kind);

        // the selected kind of line-up is kept after going back to change something
        Play.Screen.FindDeep<SaveLineupView>()!.Kinds!.Choose(0);
        Play.Press(Key.Escape);
        Play.Until(() => Play.Screen.FindDeep<SaveLineupView>() == null);
        Play.Tap("Save line-up", wanted: "Keep it for other matches");
        Assert.Equal(Orders.Usual, Kind);
    }

    /// <summary>
    /// Looks the popup up at each call, so it also works after reopening, but it needs the popup to
    /// be open.
    /// </summary>
    string Kind => Orders.Kinds[Play.Screen.FindDeep<SaveLineupView>()!.Kinds!.Chosen].Type;

    [Fact]
    public void Closing_a_changed_lineup_asks_before_the_changes_are_lost()
    {
        OpenLineup(-1);
        Play.Tap(Play.Screen.FindDeep<ElevenStep>()!.Toss.Children[0]);
        Play.Press(Key.Escape);
        Play.See("Quit line-up?");
        Play.Tap("Cancel");
        Assert.NotNull(Play.Screen.FindDeep<LineupView>());
        // Cancel has kept the change, so Escape asks again, and this time the answer discards it.
        Play.Press(Key.Escape);
        Play.Tap("Yes");
        Play.Until(() => Play.Screen.FindDeep<LineupView>() == null);
        lock (World.Gate) Assert.Null(World.Orders.Kept(Club, Orders.Usual));
    }
}
