using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>
/// The whole road of a new manager, from the first start until he has done once what a day in his club needs. He knows nothing but what he
/// sees: he answers what lies before him, presses what a hand points at, and looks at home for what is left. Whatever comes between, at any
/// step, he finds his way.
/// </summary>
public sealed class FirstDayRoadTests() : ClubTests(isFirst: true)
{
    public enum Trouble { None, ClassicPages, Restart, Escape, ServerAway }

    /// <summary>Players are on sale for him when he has won some matches, and this one plays no more of them than he has to.</summary>
    static readonly TimeSpan quarterOfAnHour = TimeSpan.FromMinutes(15), anHour = TimeSpan.FromHours(1);

    const int MostLooks = 1200;

    /// <summary>So often he looks at a page that asks nothing of him before he goes home.</summary>
    const int Patience = 6;

    /// <summary>The third match has more questions than fit on a first road.</summary>
    const int MostMatches = 2;

    int idle, matches = 1;

    Club Club => Own;
    bool HasPlayed => Manager.FiveOvers.Matches >= matches;
    bool HasCoached => Club.PlayerIds.Exists(id => World.Cricketers[id].Coached.Cards.Count > 0);

    /// <summary>What he reads, and what he does then. What lies above other things comes before them.</summary>
    (string Reads, Action Does)[] Answers =>
    [
        // something has come between
        Tap("was cut off", "Play on"), Tap("No connection", "OK"), Tap("Retry"), Tap("Try again"),
        Tap("You will forfeit", "No"), Tap("want to exit?", "Cancel"), Tap("While you were away", "OK"),
        ("Today's offers", () => Play.Press(Key.Escape)),

        // the final
        Tap("Create team"), Tap("Who goes in?", "Mehra"), Tap("We need 8 runs", "Take control"),
        ("left arrow now", () => Play.Press(Key.Left)), ("right arrow now", () => Play.Press(Key.Right)), Tap("Found your own club"),

        // his club
        Tap("Found the club"), Tap("Enter your club"), Tap("to-do list", "Play a five-over match"),

        // what the assistant says, and what is celebrated
        ("Press to continue", () => Play.Tap(new SKPoint(360, 640))), Tap("Let's go"), Tap("Great!"), Tap("in the table", "OK"),
        Tap("He plays"),

        // a match
        ("Opponents", () =>
        {
            if (HasPlayed) GoBack();
            else if (Game.FindDeep<F5LadderView>()?.MainOpponent is { } opponent) Play.Tap(opponent.Play);
        }),
        Tap("Let them bat"), ("Target", () => Play.Tap(Game.FindDeep<IconButton>(button => button.Name == "SkipToTurn")!)), Tap("Collect all"),
        Tap("Goal reached"),
        Tap("Play More", "Home"),
        ("Scorecards", () => Play.Press(Key.Escape)),

        // the goals of the day, and the kit that they fill
        ("points fill it", () =>
        {
            if (!Play.TryTap("+20") && !Play.TryTap("Collect")) GoBack();
        }),
        Tap("Full to the brim!", "Open"), Tap("chance of a better card", "Collect"),

        // a league, and who plays for him
        Tap("Join league"), Tap("Let's set our line-up", "Set line-up"), ("1 place is free", () => Play.Tap(Game.FindDeep<BenchCard>()!)), Tap("Next: batting"),
        Tap("Next: bowling"), Tap("Save line-up"), Tap("Select 6 players", "Save"), Tap("The six", "Done"),

        // the training, the coach and the gym
        ("Who trains first?", () => Play.Tap(Game.FindDeep<Button>(button => button is { Text: "Train", Shown: true })!)),
        Tap("Upgrade"), ("Choose cards", () =>
        {
            if (HasCoached) GoBack();
            else Play.Tap(Game.FindDeep<CoachCardTile>()!);
        }),
        ("Hold ", () =>
        {
            Play.TryTap("Hold ");
            GoBack();
        }),
    ];

    /// <summary>What he reads at home, and when he has done it.</summary>
    (string Reads, Func<bool> IsDone)[] Ways =>
    [
        ("Play now", () => HasPlayed),
        ("Join a league", () => Club.LeagueId != 0),
        ("Set line-up", () => World.KeptOrdersOf[Club.Id].Count > 0),
        ("Win your first coach cards", () => HasCoached || World.CoachCards.Of(Manager).Count > 0),
        ("Coach one of your players", () => HasCoached),
        ("Choose your six", () => Manager.FiveOvers.PlayerIds.Count > 0),
        ("Train your players", () => Manager.Training.HasBegun),
        ("Bid for a player", () => Manager.Trade.HasBought),
    ];

    (string, Action) Tap(string reads, string? taps = null) => (reads, () => Play.TryTap(taps ?? reads));

    bool HasClub => World.Managers.Any(manager => !manager.IsComputer);

    [Theory]
    [InlineData(Trouble.None), InlineData(Trouble.ClassicPages), InlineData(Trouble.Restart), InlineData(Trouble.Escape), InlineData(Trouble.ServerAway)]
    public void Nobody_gets_lost_on_his_first_day(Trouble trouble)
    {
        Game.Display.IsClassic = trouble == Trouble.ClassicPages;
        var begun = Clock.GetUtcNow();
        var met = new HashSet<string>();
        TimeSpan? knowsHisClub = null;
        for (int looks = 0; !HasClub || Ways.Any(way => !way.IsDone()); looks++)
        {
            var (sees, act) = Look();
            if (looks == MostLooks) Play.Fail($"He doesn't get on. So far he has met: {string.Join(", ", met)}, and now {sees}");
            if (sees != "" && met.Add($"{sees} on {Game.Page?.Template}")) Disturb(trouble, act);
            else act();
            Pass(sees == "" ? 1 : .5);
            if (HasClub && Ways.SkipLast(1).All(way => way.IsDone())) knowsHisClub ??= Clock.GetUtcNow() - begun;
        }
        if (trouble != Trouble.None) return;
        Assert.InRange(knowsHisClub!.Value, TimeSpan.Zero, quarterOfAnHour);
        Assert.InRange(Clock.GetUtcNow() - begun, TimeSpan.Zero, anHour);
    }

    (string Sees, Action Acts) Look()
    {
        var answers = Answers;
        if (Play.First(answers.Select(answer => answer.Reads)) is { } text) return answers.First(answer => answer.Reads == text);
        if (Play.Screen.FindDeep<HandPointer>(hand => hand.Points) is { } hand) return ($"a hand at {hand.Target.Name}", () => Play.Tap(hand.Target));
        if (Game.Page?.Way is not ToHome) return ("", GoBack);
        var left = Ways.Where(way => !way.IsDone()).Select(way => way.Reads);
        return Play.First(left) is { } way ? (way, () => Play.TryTap(way)) : ("", WaitAtHome);
    }

    /// <summary>What he wants to do doesn't come to its end.</summary>
    void Disturb(Trouble trouble, Action act)
    {
        switch (trouble)
        {
            case Trouble.Restart: OpenGame(); break;
            case Trouble.Escape: Play.Press(Key.Escape); break;
            case Trouble.ServerAway:
                StopServer();
                act();
                Play.Wait(1);
                StartServer();
                break;
            default: act(); break;
        }
    }

    void GoBack()
    {
        if (Game.Frame == null || ++idle < Patience) return;
        idle = 0;
        Play.Press(Key.Escape);
    }

    /// <summary>He plays once more, or league matches are played meanwhile.</summary>
    void WaitAtHome()
    {
        matches = MostMatches;
        Clock.Turn(TimeSpan.FromMinutes(1));
        if (!Game.IsOccupied) Go(new ToHome());
    }

    void Pass(double seconds)
    {
        Play.Wait(seconds);
        Clock.Turn(TimeSpan.FromSeconds(seconds));
    }
}
