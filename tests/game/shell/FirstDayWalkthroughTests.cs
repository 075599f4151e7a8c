using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>
/// Plays a new manager's whole first day, from the first start until every daily task of a club has been done once. The
/// test knows only what is on the screen: it answers questions, presses what a hand points at, and looks on the home
/// page for what is left to do. An interruption at any step must not stop it.
/// </summary>
public sealed class FirstDayWalkthroughTests() : ClubTests(isFirst: true)
{
    public enum Interruption
    {
        None,
        Restart,
        Escape,
        ServerAway,
    }

    const int MaxSteps = 1200;

    /// <summary>How many idle steps in a row the test allows before it goes back to the previous page.</summary>
    const int MaxIdleSteps = 6;

    /// <summary>
    /// The maximum number of matches to play. A third match would ask questions that this test can't answer.
    /// </summary>
    const int MaxMatches = 2;

    int idleSteps;
    int matchesToPlay = 1;

    Club Club => OwnClub;
    bool HasPlayed => Manager.FiveOvers.Matches >= matchesToPlay;
    bool HasCoached => Club.PlayerIds.Exists(id => World.Cricketers[id].Coached.Cards.Count > 0);

    /// <summary>
    /// Text on the screen, and how the test reacts to it. Text in popups comes before text on the pages below them.
    /// </summary>
    (string Text, Action React)[] Reactions =>
        [
            // interruptions
            Tap("was interrupted", "Play on"),
            Tap("No connection", "OK"),
            Tap("Retry"),
            Tap("Try again"),
            Tap("You will forfeit", "No"),
            Tap("want to exit?", "Cancel"),
            Tap("While you were away", "OK"),
            ("Today's offers", () => Driver.Press(Key.Escape)),
            // the last over of a final, which new managers play first
            Tap("Create team"),
            Tap("Who goes in?", "Mehra"),
            Tap("We need 8 runs", "Take control"),
            ("left arrow now", () => Driver.Press(Key.Left)),
            ("right arrow now", () => Driver.Press(Key.Right)),
            Tap("Found your own club"),
            // the new club
            Tap("Found the club"),
            Tap("Enter your club"),
            Tap("to-do list", "Play a five-over match"),
            // explanations by the assistant, and celebrations
            ("Press to continue", () => Driver.Tap(new SKPoint(360, 640))),
            Tap("Let's go"),
            Tap("Great!"),
            Tap("in the table", "OK"),
            Tap("Play him"),
            // playing a match
            ("Opponents", () =>
            {
                if (HasPlayed)
                    GoBack();
                else if (Game.FindDeep<FiveOverLadderView>()?.MainOpponent is { } opponent)
                    Driver.Tap(opponent.PlayButton);
            }),
            Tap("Let them bat"),
            ("Target", () => Driver.Tap(Game.FindDeep<IconButton>(button => button.Name == "SkipToTurn")!)),
            Tap("Goal reached"),
            Tap("Play more", "Home"),
            ("Scorecards", () => Driver.Press(Key.Escape)),
            // the daily goals, and the kit that they fill
            ("points to go", () =>
            {
                if (!Driver.TryTap("+20") && !Driver.TryTap("Collect"))
                    GoBack();
            }),
            Tap("Full to the brim!", "Open"),
            // joining a league, and the line-up
            Tap("Join league"),
            Tap("Let's set our line-up", "Set line-up"),
            ("1 place is free", () => Driver.Tap(Game.FindDeep<BenchCard>()!)),
            Tap("Next: batting"),
            Tap("Next: bowling"),
            Tap("Save line-up"),
            Tap("Select 6 players", "Save"),
            Tap("The six", "Done"),
            // the training, the coach and the gym
            ("Who trains first?", () =>
                Driver.Tap(Game.FindDeep<Button>(button => button is { Text: "Train", IsVisible: true })!)
            ),
            Tap("Upgrade"),
            ("Choose cards", () =>
            {
                if (HasCoached)
                    GoBack();
                else
                    Driver.Tap(Game.FindDeep<CoachCardTile>()!);
            }),
            ("Hold ", () =>
            {
                Driver.TryTap("Hold ");
                GoBack();
            }),
        ];

    /// <summary>The tasks on the home page: the text of each, and whether it has been done.</summary>
    (string Text, Func<bool> IsDone)[] HomeTasks =>
        [
            ("Play now", () => HasPlayed),
            ("Join a league", () => Club.LeagueId != 0),
            ("Set line-up", () => World.SavedLineupsOf[Club.Id].Count > 0),
            ("Win your first coach cards", () => HasCoached || World.CoachCards.CardsOf(Manager).Count > 0),
            ("Coach one of your players", () => HasCoached),
            ("Choose your six", () => Manager.FiveOvers.PlayerIds.Count > 0),
            ("Train your players", () => Manager.Training.HasBegun),
            ("Bid for a player", () => Manager.Trade.HasBought),
        ];

    /// <summary>Reacts to a text by tapping it, or by tapping the given button.</summary>
    (string, Action) Tap(string text, string? button = null) => (text, () => Driver.TryTap(button ?? text));

    bool HasClub => World.Managers.Any(manager => !manager.IsComputer);

    /// <summary>Each step is interrupted once. The home page lists the tasks of the first day.</summary>
    [Theory]
    [InlineData(Interruption.Restart)]
    [InlineData(Interruption.Escape)]
    [InlineData(Interruption.ServerAway)]
    public void New_manager_completes_the_first_day_despite_interruptions(Interruption interruption)
    {
        PlayFirstDay(interruption);

        Assert.Empty(OpenTasks);
    }

    /// <summary>Managers can choose an older look in the settings. The home page lists the tasks of the first day.</summary>
    [Fact]
    public void New_manager_completes_the_first_day_in_the_classic_look()
    {
        Game.Display.IsClassic = true;

        PlayFirstDay();

        Assert.Empty(OpenTasks);
    }

    /// <summary>Plays until all tasks on the home page are done. Fails if that takes too many steps.</summary>
    void PlayFirstDay(Interruption interruption = Interruption.None) =>
        PlayUntil(() => HasDone(HomeTasks), interruption);

    /// <summary>The tasks on the home page that the manager hasn't done yet.</summary>
    IEnumerable<string> OpenTasks => HomeTasks.Where(task => !task.IsDone()).Select(task => task.Text);

    /// <summary>
    /// The last task is to buy a player. It takes longest, because players are only for sale to managers who have won
    /// some matches. All other tasks are done within a quarter of an hour.
    /// </summary>
    [Fact]
    public void New_manager_completes_the_first_day_within_an_hour()
    {
        var startedAt = Clock.GetUtcNow();
        var tasksExceptLast = HomeTasks.SkipLast(1);

        PlayUntil(() => HasDone(tasksExceptLast));
        Assert.InRange((Clock.GetUtcNow() - startedAt).TotalMinutes, 0, 15);

        PlayUntil(() => HasDone(HomeTasks));
        Assert.InRange((Clock.GetUtcNow() - startedAt).TotalMinutes, 0, 60);
    }

    bool HasDone(IEnumerable<(string Text, Func<bool> IsDone)> tasks) => HasClub && tasks.All(task => task.IsDone());

    /// <summary>Plays until a condition is met. Interrupts each step when the test reaches it for the first time.</summary>
    void PlayUntil(Func<bool> condition, Interruption interruption = Interruption.None)
    {
        var knownSteps = new HashSet<string>();
        for (int steps = 0; !condition(); steps++)
        {
            var (text, react) = ChooseReaction();
            if (steps == MaxSteps)
                Driver.Fail($"The walkthrough is stuck. Steps so far: {string.Join(", ", knownSteps)}, and now {text}");

            bool isNewStep = text != "" && knownSteps.Add($"{text} on {Game.Page?.PageName}");
            if (isNewStep)
                Interrupt(interruption, react);
            else
                react();
            AdvanceTime(text == "" ? 1 : .5);
        }
    }

    /// <summary>
    /// Decides what to do next: react to a text, press what a hand points at, or begin the next task on the home page.
    /// </summary>
    /// <returns>The text or hand that the test reacts to, or an empty text if there is nothing to do but wait or go
    /// back.</returns>
    (string Text, Action React) ChooseReaction()
    {
        var reactions = Reactions;
        if (Driver.FindFirst(reactions.Select(reaction => reaction.Text)) is { } text)
            return reactions.First(reaction => reaction.Text == text);
        if (Driver.Screen.FindDeep<HandPointer>(hand => hand.IsPointing) is { } hand)
            return ($"a hand at {hand.Target.Name}", () => Driver.Tap(hand.Target));
        if (Game.Page?.Route is not ToHome)
            return ("", GoBack);
        if (Driver.FindFirst(OpenTasks) is { } task)
            return (task, () => Driver.TryTap(task));
        return ("", WaitAtHome);
    }

    /// <summary>Performs the test's next action, unless the interruption takes its place.</summary>
    void Interrupt(Interruption interruption, Action act)
    {
        switch (interruption)
        {
            case Interruption.Restart:
                OpenGame();
                break;
            case Interruption.Escape:
                Driver.Press(Key.Escape);
                break;
            case Interruption.ServerAway:
                StopServer();
                act();
                Driver.Settle();
                StartServer();
                break;
            default:
                act();
                break;
        }
    }

    /// <summary>Goes back to the previous page if there has been nothing to do for some steps.</summary>
    void GoBack()
    {
        if (Game.Frame == null)
            return;
        idleSteps++;
        if (idleSteps < MaxIdleSteps)
            return;
        idleSteps = 0;
        Driver.Press(Key.Escape);
    }

    /// <summary>Lets time pass for league matches, and allows the test to play another five-over match.</summary>
    void WaitAtHome()
    {
        matchesToPlay = MaxMatches;
        Clock.Advance(TimeSpan.FromMinutes(1));
        if (!Game.IsOccupied)
            Go(new ToHome());
    }

    void AdvanceTime(double seconds)
    {
        Driver.Wait(seconds);
        Clock.Advance(TimeSpan.FromSeconds(seconds));
    }
}
