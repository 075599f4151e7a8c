using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests line-ups against a real server, from the line-up page to the match.</summary>
public sealed class LineupToMatchTests : ClubTests
{
    /// <summary>Marks the guide through the first line-up as seen.</summary>
    public LineupToMatchTests() => Game.SeenHints.Add(LineupLessons.Lineup.Key);

    /// <summary>The club's next match in its league, which the club has to join first.</summary>
    ClubMatch NextMatch =>
        ReadWorld(() =>
            World.MatchesOf(OwnClub.Id).Where(match => match.Status == MatchStatus.Future).MinBy(match => match.Round)!
        );

    /// <summary>The page with the line-up, or null if it is closed.</summary>
    LineupView? LineupView => Driver.Screen.FindDeep<LineupView>();

    TeamPhoto TeamPhoto => Driver.Screen.FindDeep<TeamPhoto>()!;

    /// <param name="secondsLeft">The time until the match begins.</param>
    void AdvanceToMatch(ClubMatch match, int secondsLeft) =>
        AdvanceWorld(TimeSpan.FromSeconds(World.Clock.SecondsTo(match.StartsAt) - secondsLeft));

    /// <summary>Lets time pass until the match has just begun.</summary>
    void BeginMatch(ClubMatch match) => AdvanceToMatch(match, secondsLeft: -1);

    void OpenLineup(ToLineup lineup)
    {
        Go(lineup);
        WaitForLineup();
    }

    /// <summary>Opens the line-up that the club uses for all matches without one of their own.</summary>
    void OpenUsualLineup() => OpenLineup(new());

    void WaitForLineup()
    {
        Driver.WaitUntil(() => LineupView is { Part.HasContents: true });
        Driver.Settle();
    }

    /// <summary>Changes the line-up: if the club wins the toss, it will bat.</summary>
    void ChooseToBat() => Driver.Tap(Driver.Screen.FindDeep<ElevenStep>()!.Toss.Children[0]);

    /// <summary>Changes the batting order with the keyboard, and returns the ID of its first player.</summary>
    int MoveLastBatsmanToTop()
    {
        Driver.Tap("Batting");
        var step = Driver.Screen.FindDeep<BattingStep>()!;
        Driver.Screen.Focus.Set(step.PlayerList.Children[^1], byKey: true);
        for (int i = 1; i < LineupRules.Eleven; i++)
            Driver.Press(Key.Up, shift: true);
        return step.Players.First().Id;
    }

    /// <summary>Opens the popup that saves the line-up, without saving it yet.</summary>
    SaveLineupView OpenSavePopup()
    {
        Driver.Tap("Bowling");
        Driver.Tap("Save line-up", until: "Keep it for other matches");
        return Driver.Screen.FindDeep<SaveLineupView>()!;
    }

    void SaveLineup() => PressSave(OpenSavePopup());

    [Fact]
    public void Lineup_page_shows_the_opponents_players()
    {
        JoinLeague();
        var match = NextMatch;
        var opponent = World.Clubs[match.OpponentOf(OwnClub.Id)];
        OpenLineup(new(match.Id));

        Driver.Tap(LineupView!.Match.Opponent);
        Driver.WaitUntil(() => Driver.Screen.FindDeep<OpponentSideView>() != null);

        var shownIds = Driver.Screen.FindDeep<OpponentSideView>()!.Photo.Slots.Select(slot => slot.Player!.Id).ToList();
        Assert.Equal(LineupRules.Eleven, shownIds.Count);
        Assert.Subset(opponent.PlayerIds.ToHashSet(), shownIds.ToHashSet());
    }

    [Fact]
    public void Open_lineup_shows_no_refusal_when_its_match_begins()
    {
        JoinLeague();
        var match = NextMatch;
        OpenLineup(new(match.Id));

        BeginMatch(match);
        UpdateOpenPage();

        Assert.False(Driver.Shows("your line-up can't be changed"));
    }

    /// <summary>Makes the open page request its data again, as after any news about the manager.</summary>
    void UpdateOpenPage()
    {
        Driver.Screen.RunGuarded(() => Game.Server.Receive(Rooms.OfManager(Game.Manager.UserId), new()));
        Driver.Settle();
    }

    [Fact]
    public void Outdated_link_to_a_lineup_leads_to_the_match_instead()
    {
        JoinLeague();
        var match = NextMatch;
        BeginMatch(match);

        Go(new ToLineup(match.Id));

        Driver.See("your line-up can't be changed");
        Driver.Tap("Go to match");
        Driver.WaitUntil(() => Game.Page!.Route is ToLiveMatch);
    }

    /// <summary>The manager saves the line-up in time, but the server answers only after the start of the match.</summary>
    [Fact]
    public void Lineup_saved_at_the_last_moment_leads_to_its_match_without_warning()
    {
        JoinLeague();
        var match = NextMatch;
        AdvanceToMatch(match, secondsLeft: 30);
        OpenLineup(new(match.Id));
        ChooseToBat();

        bool hasWarned = SaveWithSlowAnswer(seconds: 40, warning: "too late to change your side");

        Assert.False(hasWarned);
        Driver.WaitUntil(() => Game.Page!.Route is ToMatch { Id: var id } && id == match.Id);
    }

    /// <summary>
    /// Saves the line-up while the server takes some time to answer. Returns whether the game shows a warning at the end
    /// of that time.
    /// </summary>
    bool SaveWithSlowAnswer(int seconds, string warning)
    {
        var popup = OpenSavePopup();
        Driver.MaxPendingSeconds = 2 * seconds; // the game's time goes on while it waits for the answer
        bool hasWarned;
        lock (World.Gate) // the server can't answer while its world is locked
        {
            Driver.Tap(popup.SaveButton);
            Driver.Wait(seconds);
            hasWarned = Driver.Shows(warning);
        }
        Driver.MaxPendingSeconds = 0;
        return hasWarned;
    }

    /// <summary>Saves a line-up, and makes the manager begin to prepare for the next match.</summary>
    void BeginPreparationWithSavedLineup()
    {
        JoinLeague();
        SaveAutoLineups(Lineups.Usual);
        ChangeWorld(() => World.Managers.Edit(Manager).Preparation = new());
        Driver.Screen.RunGuarded(Game.Home.Invalidate);
        Driver.WaitUntil(() => Game.Home.Data?.Preparation.Progress == 0);
    }

    /// <summary>Managers prepare for a match with a list of tasks: training, gym sessions and a line-up.</summary>
    [Fact]
    public void Checking_a_saved_lineup_counts_as_match_preparation()
    {
        BeginPreparationWithSavedLineup();

        CheckLineupFromTaskList();

        Driver.WaitUntil(() => FindPreparationTask(PreparationTask.Lineup) is { IsDone: true });
    }

    /// <summary>The home page shows the progress, but usually updates it only now and then.</summary>
    [Fact]
    public void Home_page_knows_at_once_that_a_preparation_task_is_done()
    {
        BeginPreparationWithSavedLineup();

        CheckLineupFromTaskList();
        Driver.Settle();

        Assert.True(Game.Home.Data?.Preparation.Progress > 0);
    }

    [Fact]
    public void Preparation_shows_the_chance_of_winning_before_the_first_task()
    {
        BeginPreparationWithSavedLineup();

        OpenPreparationTasks();

        Driver.See("Your chances");
    }

    void CheckLineupFromTaskList()
    {
        OpenPreparationTasks();
        Driver.Tap("CHECK LINE-UP");
        WaitForLineup();
        Driver.Press(Key.Escape);
    }

    void OpenPreparationTasks() =>
        Driver.Screen.RunGuarded(() => Game.Page!.Run(() => Game.Page!.ShowCurrentPreparation()));

    PreparationTile? FindPreparationTask(PreparationTask kind) =>
        Driver.Screen.FindDeep<PreparationView>()?.Tasks.Single(task => task.Kind == kind);

    /// <summary>
    /// The side that wins the toss of a coin decides who bats first. The manager plans that before the match.
    /// </summary>
    [Fact]
    public void Match_uses_the_batting_order_and_toss_that_the_manager_saved()
    {
        const int Bat = 0;
        JoinLeague();
        OpenLineup(new(NextMatch.Id));

        ChooseToBat();
        int openerId = MoveLastBatsmanToTop();
        SaveLineup();

        var order = GetOrderForNextMatch();
        Assert.Equal(openerId, order.BattingOrder.First());
        Assert.Equal(Bat, order.Toss);
    }

    /// <summary>Returns the line-up with which the club would now begin its next match.</summary>
    MatchOrder GetOrderForNextMatch()
    {
        var match = NextMatch;
        return ReadWorld(() => World.Lineups.OrdersFor(OwnClub, match, World.SquadOf(OwnClub), new()).BatFirst);
    }

    /// <summary>Without a plan, batsmen who chase a score decide for themselves how boldly they play.</summary>
    [Fact]
    public void Batting_second_uses_the_saved_order_but_leaves_the_boldness_to_the_batsmen()
    {
        JoinLeague();
        var match = NextMatch;
        OpenLineup(new(match.Id));

        MoveLastBatsmanToTop();
        SaveLineup();

        var saved = ReadWorld(() => World.Lineups.FindForMatch(OwnClub, match.Id)!);
        Assert.Equal(saved.First.BattingOrder, saved.Second.BattingOrder);
        Assert.All(saved.Second.GetAggressionValues(), level => Assert.Equal(BattingPlanner.AutoLevel, level));
    }

    [Fact]
    public void Saved_lineup_is_kept_for_other_matches()
    {
        JoinLeague();
        OpenLineup(new(NextMatch.Id));

        SaveLineup();

        Assert.NotNull(ReadWorld(() => World.Lineups.Find(OwnClub, Lineups.Usual)));
    }

    /// <summary>Until the manager changes a line-up, the game keeps it complete.</summary>
    [Fact]
    public void Player_who_leaves_the_club_is_replaced_in_an_unchanged_lineup()
    {
        JoinLeague();
        var match = NextMatch;
        OpenLineup(new(match.Id));
        var popup = OpenSavePopup();

        SellPlayerIn(popup.Photo.Slots[3]);
        var completeSide = popup.Photo.Slots.Select(slot => slot.Player!.Id).ToList();
        PressSave(popup);

        Assert.Equal(completeSide, GetSavedSide(match));
    }

    void PressSave(SaveLineupView popup)
    {
        Driver.Tap(popup.SaveButton);
        Driver.WaitUntil(() => LineupView == null);
    }

    /// <summary>Returns the IDs of the players in the saved line-up for a match, in batting order.</summary>
    List<int> GetSavedSide(ClubMatch match) =>
        ReadWorld(() =>
            World
                .Lineups.FindForMatch(OwnClub, match.Id)!
                .First.BattingPositions.Select(place => place.PlayerId)
                .ToList()
        );

    /// <summary>Once the manager has changed a line-up, the game no longer chooses players for it.</summary>
    [Fact]
    public void Changed_lineup_is_not_saved_while_the_place_of_a_sold_player_is_free()
    {
        const int Place = 3;
        JoinLeague();
        OpenLineup(new(NextMatch.Id));
        ChooseToBat(); // this changes the line-up
        var popup = OpenSavePopup();

        SellPlayerIn(popup.Photo.Slots[Place]);
        Driver.Tap(popup.SaveButton);

        Driver.See("1 place is free"); // the line-up is still open
        Assert.Null(TeamPhoto.Slots[Place].Player);
    }

    /// <summary>Sells the player whom the photo shows in a place, and waits until the photo has changed.</summary>
    void SellPlayerIn(PhotoSlot slot)
    {
        int soldPlayerId = slot.Player!.Id;
        var buyer = World.Clubs.First(club => club != OwnClub);
        ChangeWorld(() => World.Squads.Transfer(World.Cricketers.Edit(World.Cricketers[soldPlayerId]), OwnClub, buyer));
        WaitForPush(() => slot.Player?.Id != soldPlayerId);
    }

    /// <summary>Saves a line-up, and then adds a player to the squad who is better than all in it.</summary>
    /// <returns>The new player, and the advice to use him.</returns>
    (Cricketer Star, string Advice) AddStarAfterSavingLineup()
    {
        JoinLeague();
        SaveAutoLineups(Lineups.Usual);
        ChangeWorld(() => World.Squads.AddYouth(World.Clubs.Edit(OwnClub), stars: 9, days: 25 * Player.DaysAYear));
        var star = World.Cricketers[OwnClub.PlayerIds[^1]];
        return (star, ReadWorld(() => World.MissingPlayers.AdviceFor(OwnClub, NextMatch)));
    }

    bool IsInEleven(Cricketer player) => TeamPhoto.Slots.Any(slot => slot.Player?.Name == player.Name);

    [Fact]
    public void Home_recommends_a_player_who_is_better_than_the_saved_lineup()
    {
        var (star, advice) = AddStarAfterSavingLineup();

        Go(new ToHome());

        Assert.StartsWith(star.Name, advice);
        Driver.See(advice);
    }

    [Fact]
    public void Recommended_player_is_the_first_on_the_bench_of_the_saved_lineup()
    {
        var (star, advice) = AddStarAfterSavingLineup();
        Go(new ToHome());

        Driver.Tap(advice);
        WaitForLineup();

        Driver.See($"{advice}."); // the page repeats the advice
        Assert.False(IsInEleven(star));
        Assert.Equal(star.Id, Driver.Screen.FindDeep<BenchPlayer>()!.Player!.Id);
    }

    [Fact]
    public void Home_drops_the_recommendation_when_the_manager_has_left_the_lineup_as_it_was()
    {
        var (_, advice) = AddStarAfterSavingLineup();
        Go(new ToHome());
        Driver.Tap(advice);
        WaitForLineup();

        Driver.Press(Key.Escape);

        Driver.WaitUntil(() => LineupView == null && !Driver.Shows(advice));
    }

    [Fact]
    public void Best_eleven_includes_a_player_who_is_better_than_the_saved_lineup()
    {
        var (star, _) = AddStarAfterSavingLineup();
        OpenUsualLineup();
        Assert.False(IsInEleven(star));

        Driver.Tap("Load");
        Driver.Tap("Best eleven now");

        Driver.WaitUntil(() => IsInEleven(star));
    }

    /// <summary>Replaces the open line-up by one from the menu "Load".</summary>
    void LoadLineup(string name)
    {
        Driver.Tap("Load", until: name);
        Driver.Tap(name, () => Driver.Screen.FindDeep<SavedLineupsView>() == null);
    }

    /// <summary>
    /// Members can have several saved line-ups. The best eleven isn't one of them, so it replaces the one that was
    /// loaded before.
    /// </summary>
    [Fact]
    public void Best_eleven_is_saved_in_place_of_the_lineup_that_was_open()
    {
        SaveLineupsOfMember();
        OpenUsualLineup();

        LoadLineup("For crumbling pitches");
        LoadLineup("Best eleven now");

        Assert.Equal(Lineups.ForSpin, GetSelectedKind(OpenSavePopup()));
    }

    /// <summary>Members can save several line-ups, and choose which one to replace.</summary>
    [Fact]
    public void Lineup_to_replace_stays_selected_while_the_popup_is_closed()
    {
        SaveLineupsOfMember();
        OpenUsualLineup();
        var popup = OpenSavePopup();
        Assert.Equal(Lineups.Usual, GetSelectedKind(popup));

        SelectKind(popup, Lineups.ForSpin);
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Driver.Screen.FindDeep<SaveLineupView>() == null);

        Assert.Equal(Lineups.ForSpin, GetSelectedKind(OpenSavePopup()));
    }

    static void SelectKind(SaveLineupView popup, string type) =>
        popup.Kinds!.Select(Array.FindIndex(Lineups.Kinds, kind => kind.Type == type));

    /// <summary>Makes the manager a member, who can save several line-ups, and saves the first two.</summary>
    void SaveLineupsOfMember()
    {
        JoinLeague();
        BecomeMember();
        SaveAutoLineups(Lineups.Usual, Lineups.ForSpin);
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Manager.IsMember);
    }

    /// <summary>Saves the squad's best eleven as line-ups of the given kinds.</summary>
    void SaveAutoLineups(params string[] kinds) =>
        ChangeWorld(() =>
        {
            var order = AutoLineup.Choose(World.SquadOf(OwnClub));
            foreach (string kind in kinds)
                World.Lineups.Save(OwnClub, 0, kind, order, order.Copy());
        });

    /// <summary>Returns which saved line-up the open one will replace.</summary>
    static string GetSelectedKind(SaveLineupView popup) => Lineups.Kinds[popup.Kinds!.SelectedIndex].Type;

    [Fact]
    public void Changed_lineup_stays_open_if_the_manager_wants_to_keep_the_changes()
    {
        JoinLeague();
        OpenUsualLineup();
        ChooseToBat(); // this changes the line-up

        Driver.Press(Key.Escape);
        Driver.See("Quit line-up?");
        Driver.Tap("Cancel");

        Assert.NotNull(LineupView);
    }

    [Fact]
    public void Changed_lineup_can_be_closed_without_saving_it()
    {
        JoinLeague();
        OpenUsualLineup();
        ChooseToBat(); // this changes the line-up

        Driver.Press(Key.Escape);
        Driver.Tap("Yes");

        Driver.WaitUntil(() => LineupView == null);
        Assert.Null(ReadWorld(() => World.Lineups.Find(OwnClub, Lineups.Usual)));
    }
}
