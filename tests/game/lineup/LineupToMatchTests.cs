using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests line-ups against a real server, from the line-up page to the match.</summary>
public sealed class LineupToMatchTests : ClubTests
{
    public LineupToMatchTests() => JoinLeague();

    Club Club => OwnClub;

    ClubMatch NextMatch =>
        World
            .Matches.Where(match => match.Status == MatchStatus.Future && match.Has(Club.Id))
            .MinBy(match => match.Round)!;

    void OpenLineup(int matchId) => OpenLineup(() => Go(new ToLineup(matchId)));

    void OpenLineup(Action navigate)
    {
        Game.Preferences.SetInt("setorder_new_tutorial_shown", 1);
        navigate();
        Driver.WaitUntil(() => Driver.Screen.FindDeep<LineupView>() is { Part.HasContents: true });
        Driver.Wait(1);
    }

    [Fact]
    public void Lineup_page_shows_the_opponents_players()
    {
        int id = NextMatch.Id;
        int opponent = NextMatch.OpponentOf(Club.Id);
        OpenLineup(id);
        Driver.Tap(Driver.Screen.FindDeep<LineupView>()!.Match.Opponent);
        Driver.WaitUntil(() => Driver.Screen.FindDeep<OpponentSideView>() != null);
        string[] squad =
        [
            .. World.Clubs[opponent].PlayerIds.Select(player => World.Cricketers[player].Name.Split(' ')[^1]),
        ];
        Driver.WaitUntil(() => squad.Count(Driver.Shows) >= 5);
    }

    [Fact]
    public void Open_lineup_shows_no_refusal_when_its_match_begins()
    {
        var match = NextMatch;
        OpenLineup(match.Id);
        AdvanceWorld(TimeSpan.FromSeconds(World.Clock.SecondsTo(match.StartsAt) + 1));
        Driver.Screen.RunGuarded(() => Game.Server.Receive(Rooms.OfManager(Game.Manager.UserId), new()));
        Driver.Wait(1);
        Assert.False(Driver.Shows("your line-up can't be changed"));
    }

    [Fact]
    public void Outdated_link_to_a_lineup_leads_to_the_match_instead()
    {
        var match = NextMatch;
        AdvanceWorld(TimeSpan.FromSeconds(World.Clock.SecondsTo(match.StartsAt) + 1));
        Go(new ToLineup(match.Id));
        Driver.See("your line-up can't be changed");
        Driver.Tap("Go to match");
        Driver.WaitUntil(() => Game.Page!.Route is ToLiveMatch);
    }

    [Fact]
    public void Lineup_saved_at_the_last_moment_leads_to_its_match_without_warning()
    {
        var match = NextMatch;
        AdvanceWorld(TimeSpan.FromSeconds(World.Clock.SecondsTo(match.StartsAt) - 30));
        OpenLineup(match.Id);
        Driver.Tap(Driver.Screen.FindDeep<ElevenStep>()!.Toss.Children[0]);
        Driver.Tap("Bowling");
        Driver.Tap("Save line-up", wanted: "Keep it for other matches");
        lock (World.Gate)
        {
            Driver.MaxPendingSeconds = 60;
            Driver.Tap(Driver.Screen.FindDeep<SaveLineupView>()!.SaveButton);
            Driver.Wait(40);
            Assert.False(Driver.Shows("too late to change your side"));
        }
        Driver.MaxPendingSeconds = 0;
        Driver.WaitUntil(() => Game.Page!.Route is ToMatch { Id: var id } && id == match.Id);
    }

    [Fact]
    public void Checking_a_saved_lineup_counts_as_match_preparation()
    {
        OpenLineup(-1);
        Driver.Tap(Driver.Screen.FindDeep<ElevenStep>()!.Toss.Children[0]);
        Driver.Tap("Bowling");
        Driver.Tap("Save line-up", wanted: "Keep it for other matches");
        Driver.Tap(Driver.Screen.FindDeep<SaveLineupView>()!.SaveButton);
        Driver.WaitUntil(() => Driver.Screen.FindDeep<LineupView>() == null);
        ChangeWorld(() => World.Managers.Edit(Manager).Preparation = new());
        Driver.Screen.RunGuarded(Game.Home.Invalidate);
        Driver.WaitUntil(() => PreparationProgress == 0);
        OpenLineup(() =>
        {
            Driver.Screen.RunGuarded(() => Game.Page!.Run(() => Game.Page!.ShowCurrentPreparation()));
            Driver.Tap("CHECK LINE-UP");
        });
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() =>
            Driver.Screen.FindDeep<PreparationView>() is { } preparation
            && preparation.Tasks.Single(task => task.Kind == PreparationTask.Lineup).IsDone
        );
        // the home page shows the progress at once, not only after its next regular update
        Driver.Wait(1);
        Assert.True(PreparationProgress > 0);
    }

    /// <summary>
    /// The progress of the match preparation on the home page, from 0 to 1. Null until that page has loaded.
    /// </summary>
    float? PreparationProgress => Game.Home.Data?.Preparation.Progress;

    [Fact]
    public void Match_uses_the_batting_order_and_toss_that_the_manager_saved()
    {
        int id;
        lock (World.Gate)
            id = NextMatch.Id;
        OpenLineup(id);
        Driver.Tap(Driver.Screen.FindDeep<ElevenStep>()!.Toss.Children[0]);
        Driver.Tap("Batting");
        var step = Driver.Screen.FindDeep<BattingStep>()!;
        Driver.Screen.Focus.Set(step.PlayerList.Children[10], byKey: true);
        for (int i = 0; i < 10; i++)
            Driver.Press(Key.Up, shift: true);
        int opener = step.Players.First().Id;
        Driver.Tap("Next: bowling");
        Driver.Tap("Save line-up");
        Driver.See("Keep it for other matches");
        Driver.Tap(Driver.Screen.FindDeep<SaveLineupView>()!.SaveButton);
        Driver.WaitUntil(() => Driver.Screen.FindDeep<LineupView>() == null);

        lock (World.Gate)
        {
            var order = World.Lineups.OrderFor(Club, World.Matches[id], World.SquadOf(Club), new());
            Assert.Equal(opener, order.BattingPositions.Single(place => place.Position == 1).PlayerId);
            Assert.Equal(0, order.Toss);
            // the line-up for batting second has the same batting order, because the manager hasn't changed it
            // separately
            var chase = World.Lineups.FindForMatch(Club, id)!.Second;
            Assert.Equal(order.BattingOrder, chase.BattingOrder);
            Assert.All(chase.GetAggressionValues(), level => Assert.Equal(BattingPlanner.AutoLevel, level));
            Assert.NotNull(World.Lineups.Find(Club, Lineups.Usual));
        }
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Player_who_leaves_the_club_is_replaced_unless_the_lineup_was_changed(bool hasChanged)
    {
        OpenLineup(NextMatch.Id);
        if (hasChanged)
            Driver.Tap(Driver.Screen.FindDeep<ElevenStep>()!.Toss.Children[0]);
        Driver.Tap("Bowling");
        Driver.Tap("Save line-up", wanted: "Keep it for other matches");
        var saving = Driver.Screen.FindDeep<SaveLineupView>()!;
        int soldPlayer = saving.Photo.Slots[3].Player!.Id;
        ChangeWorld(() =>
            World.Squads.Transfer(
                World.Cricketers.Edit(World.Cricketers[soldPlayer]),
                Club,
                World.Clubs[NextMatch.OpponentOf(Club.Id)]
            )
        );
        WaitForPush(() => saving.Photo.Slots[3].Player?.Id != soldPlayer);
        if (hasChanged)
        {
            Driver.Tap(saving.SaveButton);
            Driver.See("1 place is free");
            Assert.Null(Driver.Screen.FindDeep<TeamPhoto>()!.Slots[3].Player);
            return;
        }
        var side = saving.Photo.Slots.Select(slot => slot.Player!.Id).ToList();
        Driver.Tap(saving.SaveButton);
        Driver.WaitUntil(() => Driver.Screen.FindDeep<LineupView>() == null);
        lock (World.Gate)
            Assert.Equal(
                side,
                World.Lineups.FindForMatch(Club, NextMatch.Id)!.First.BattingPositions.Select(place => place.PlayerId)
            );
    }

    [Fact]
    public void Home_recommends_a_player_who_is_better_than_the_saved_lineup()
    {
        string star = "";
        string advice = "";
        ChangeWorld(() =>
        {
            var squad = World.SquadOf(Club);
            World.Lineups.Save(Club, 0, Lineups.Usual, AutoLineup.Choose(squad), AutoLineup.Choose(squad));
            star = new Squads(World).AddYouth(World.Clubs.Edit(Club), stars: 9, days: 25 * Player.DaysAYear).Name;
            advice = World.MissingPlayers.AdviceFor(Club, NextMatch);
        });
        Assert.StartsWith(star, advice);
        Go(new ToHome());
        OpenLineup(() => Driver.Tap(advice));
        Assert.DoesNotContain(Driver.Screen.FindDeep<TeamPhoto>()!.Slots, slot => slot.Player?.Name == star);
        Driver.See($"{advice}.");
        Assert.Contains(Driver.Screen.FindDeep<BenchCard>()!.DescendantsAndSelf().OfType<Label>(), label =>
            label.Text.EndsWith(star.Split(' ')[^1])
        );
        Driver.Tap("Load");
        Driver.Tap("Best eleven now");
        Driver.WaitUntil(() => Driver.Screen.FindDeep<TeamPhoto>()!.Slots.Any(slot => slot.Player?.Name == star));
    }

    [Fact]
    public void Best_eleven_is_saved_in_place_of_the_lineup_that_was_open()
    {
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).MemberUntil = long.MaxValue;
            var order = AutoLineup.Choose(World.SquadOf(Club));
            foreach (string kind in new[] { Lineups.Usual, Lineups.ForSpin })
                World.Lineups.Save(Club, 0, kind, order, order.Copy());
        });
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Manager.IsMember);
        OpenLineup(-1);
        foreach (string lineup in new[] { "For crumbling pitches", "Best eleven now" })
        {
            Driver.Tap("Load", wanted: lineup);
            Driver.Tap(lineup, () => Driver.Screen.FindDeep<SavedLineupsView>() == null);
        }
        Driver.Tap("Bowling");
        Driver.Tap("Save line-up", wanted: "Keep it for other matches");
        Assert.Equal(Lineups.ForSpin, SelectedKind);

        // the selected kind of line-up is kept after going back to change something
        Driver.Screen.FindDeep<SaveLineupView>()!.Kinds!.Select(0);
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Driver.Screen.FindDeep<SaveLineupView>() == null);
        Driver.Tap("Save line-up", wanted: "Keep it for other matches");
        Assert.Equal(Lineups.Usual, SelectedKind);
    }

    string SelectedKind => Lineups.Kinds[Driver.Screen.FindDeep<SaveLineupView>()!.Kinds!.SelectedIndex].Type;

    [Fact]
    public void Closing_a_changed_lineup_asks_before_the_changes_are_lost()
    {
        OpenLineup(-1);
        Driver.Tap(Driver.Screen.FindDeep<ElevenStep>()!.Toss.Children[0]);
        Driver.Press(Key.Escape);
        Driver.See("Quit line-up?");
        Driver.Tap("Cancel");
        Assert.NotNull(Driver.Screen.FindDeep<LineupView>());
        Driver.Press(Key.Escape);
        Driver.Tap("Yes");
        Driver.WaitUntil(() => Driver.Screen.FindDeep<LineupView>() == null);
        lock (World.Gate)
            Assert.Null(World.Lineups.Find(Club, Lineups.Usual));
    }
}
