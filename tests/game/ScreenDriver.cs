using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Vantrel.Game.Tests;

/// <summary>
/// Plays the game as a person does, without a window: reads the screen, taps, types, and lets time pass. Waits for the
/// text and the states that the test expects; if they don't appear, the test fails and saves a screenshot.
/// </summary>
public sealed class ScreenDriver
{
    const float FrameSeconds = 1 / 60f;

    /// <summary>The timeout in seconds of game time. Nothing takes that long, so only failing tests reach it.</summary>
    const double TimeoutSeconds = 300;

    /// <summary>The timeout in real time for responses and other threads, long enough for a busy machine.</summary>
    static readonly TimeSpan taskTimeout = TimeSpan.FromMinutes(2);

    /// <summary>
    /// The timeout in real time for messages that the server pushes. The game can't tell whether one is on its way.
    /// </summary>
    static readonly TimeSpan pushTimeout = TimeSpan.FromSeconds(15);

    /// <summary>
    /// The number of seconds of game time between two checks of the screen. Reading all its text takes longer than
    /// drawing it.
    /// </summary>
    const double CheckInterval = .05;

    /// <summary>A target that has moved by this distance since the last check can't be tapped yet.</summary>
    const float MaxMovement = 1;

    /// <summary>
    /// Two taps at the same place within this many seconds count as a double click. The driver waits that long between
    /// them, as a person would.
    /// </summary>
    const double DoubleClickSeconds = .4;

    readonly Node page;
    readonly string test;
    Exception? error;

    public ScreenDriver(Node page, [CallerMemberName] string test = "")
    {
        this.page = page;
        this.test = test;
        Screen.Failed += thrown =>
        {
            if (ToleratedErrors == null)
                error ??= thrown;
            else
                ToleratedErrors.Add(thrown);
        };
        Screen.RunGuarded(() => Screen.Add(page));
        Wait(0);
    }

    public Screen Screen { get; } = new();

    /// <summary>Collects the errors that the game is expected to survive. If null, any error fails the test.</summary>
    public List<Exception>? ToleratedErrors { get; set; }

    /// <summary>
    /// How many seconds of game time may pass while a response is pending. 0 by default, so that the time a server
    /// takes on a busy machine doesn't change the test.
    /// </summary>
    public double MaxPendingSeconds { get; set; }

    /// <summary>The game time for which a response has been pending.</summary>
    double pendingSeconds;

    /// <summary>Lets the given game time pass, frame by frame. Draws at least one frame.</summary>
    public void Wait(double seconds)
    {
        do
        {
            Step(FrameSeconds);
            seconds -= FrameSeconds;
        } while (seconds > 0);
    }

    /// <summary>Lets a second pass, so that animations end and the game takes in what has changed.</summary>
    public void Settle() => Wait(1);

    /// <summary>Draws a single frame that takes the given time.</summary>
    public void Step(float seconds)
    {
        AwaitPendingTasks();
        Screen.Step(seconds);
        pendingSeconds = Screen.HasPendingTasks ? pendingSeconds + seconds : 0;
        AwaitPendingTasks();
        if (error != null)
            throw Failure($"The game failed: {error.Message}", error);
        if (page is GamePage { UnansweredRequest: { } request })
            throw Failure($"There is no canned response to {request}");
    }

    void AwaitPendingTasks()
    {
        if (pendingSeconds >= MaxPendingSeconds && !SpinWait.SpinUntil(() => !Screen.HasPendingTasks, taskTimeout))
            throw Failure("No response arrives");
    }

    /// <summary>
    /// Lets game time pass until a condition is true. The test fails if that takes too long, in game time and in real
    /// time.
    /// </summary>
    /// <param name="what">Describes the condition if the test fails.</param>
    public void WaitUntil(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        var realTime = Stopwatch.StartNew();
        for (double gameSeconds = 0; !condition(); gameSeconds += CheckInterval)
        {
            bool isGameTimeUp = gameSeconds > TimeoutSeconds;
            var realTimeout = Screen.HasPendingTasks ? taskTimeout : pushTimeout;
            if (isGameTimeUp && realTime.Elapsed > realTimeout)
                throw Failure($"This never happened: {what}");
            // leaves the processor to the server
            if (Screen.HasPendingTasks || isGameTimeUp)
                Thread.Sleep(1);
            Wait(CheckInterval);
        }
    }

    /// <summary>Waits until the text can be read, alone or within a longer text.</summary>
    public void See(string text) => WaitUntil(() => Shows(text), what: $"\"{text}\" can be read");

    public void DontSee(string text) => WaitUntil(() => !Shows(text), what: $"\"{text}\" is gone");

    /// <summary>Whether the text can be read right now.</summary>
    public bool Shows(string text) =>
        ScreenText.ReadAll(Screen).Any(seen => seen.Contains(text) && seen.IsReadableOn(Screen));

    /// <summary>Returns the first of the given texts that can be read right now.</summary>
    public string? FindFirst(IEnumerable<string> texts)
    {
        var all = ScreenText.ReadAll(Screen);
        return texts.FirstOrDefault(text => all.Any(seen => seen.Contains(text) && seen.IsReadableOn(Screen)));
    }

    /// <summary>
    /// Waits until the text, or the button that it belongs to, can be pressed and no longer moves, and then taps it.
    /// </summary>
    public void Tap(string text)
    {
        SKPoint? place = null;
        WaitUntil(
            () =>
            {
                var previousPlace = place;
                place = FindText(text);
                return IsAtRest(previousPlace, place) && AcceptsTap(place!.Value);
            },
            what: $"\"{text}\" can be pressed"
        );
        Tap(place!.Value);
    }

    /// <summary>
    /// Taps the text if it can be pressed now. Returns false if it can't, or is still appearing or disappearing.
    /// </summary>
    public bool TryTap(string text)
    {
        var previousPlace = FindText(text);
        Wait(CheckInterval);
        var place = FindText(text);
        if (!IsAtRest(previousPlace, place) || !AcceptsTap(place!.Value))
            return false;
        Tap(place.Value);
        return true;
    }

    /// <summary>Whether a text has been found twice, and hasn't moved in between.</summary>
    static bool IsAtRest(SKPoint? previousPlace, SKPoint? place) =>
        previousPlace is { } before && place is { } now && SKPoint.Distance(before, now) < MaxMovement;

    /// <summary>Whether a tap at this position would reach what is visible there.</summary>
    bool AcceptsTap(SKPoint place) =>
        CanPress(ButtonsAt(place).LastOrDefault())
        && !IsCovered(place)
        && !IsDoubleClick(place)
        && Screen.DescendantsAndSelf().OfType<Popup>().All(popup => popup.IsNoticed);

    /// <summary>
    /// Taps a text until another one appears. A tap may be lost if a late response rebuilds the page, or if the
    /// tutorial's hand intercepts it.
    /// </summary>
    /// <param name="until">The text that should appear.</param>
    public void Tap(string text, string until) => Tap(text, () => Shows(until), $"\"{until}\" can be read");

    public void Tap(string text, Func<bool> until, [CallerArgumentExpression(nameof(until))] string what = "")
    {
        const int MaxTaps = 4;
        for (int taps = 0; taps < MaxTaps && !until(); taps++)
        {
            bool hasWorked = taps > 0 && !Shows(text);
            if (hasWorked)
                break;
            Tap(text);
            Wait(.7);
        }
        WaitUntil(until, what);
    }

    /// <summary>Scrolls down with the mouse wheel until the text can be read.</summary>
    public void ScrollTo(string text) =>
        WaitUntil(
            () =>
            {
                if (Shows(text))
                    return true;
                Screen.Pointer.Wheel(CenterOf(Screen.Bounds), -1);
                return false;
            },
            what: $"\"{text}\" can be read further down"
        );

    /// <summary>Submits the form that founds a club, and enters the club.</summary>
    public void CreateClub()
    {
        Tap("Found the club");
        EnterClub();
    }

    /// <summary>Skips the presentation of the new club, and enters the club.</summary>
    public void EnterClub() =>
        WaitUntil(() =>
        {
            if (Screen.FindDeep<NewClubView>() != null)
                Press(Key.Enter);
            return Screen.FindDeep<GameManager>()!.Frame != null;
        });

    public void Tap(Node node) => Tap(CenterOf(node.ScreenArea));

    public void Tap(SKPoint at)
    {
        Screen.Pointer.Down(at);
        Wait(.05);
        Screen.Pointer.Up(at);
        Wait(0);
    }

    public void Drag(SKPoint from, SKPoint to, double seconds = .2)
    {
        Screen.Pointer.Down(from);
        int steps = (int)Math.Ceiling(seconds / FrameSeconds);
        for (int i = 1; i <= steps; i++)
        {
            float part = (float)i / steps;
            Screen.Pointer.Move(new(from.X + (to.X - from.X) * part, from.Y + (to.Y - from.Y) * part));
            Wait(0);
        }
        Screen.Pointer.Up(to);
        Wait(0);
    }

    public void Type(string text)
    {
        foreach (var letter in text.EnumerateRunes())
        {
            Screen.Focus.Type(letter.ToString());
            Wait(0);
        }
    }

    public void Press(Key key, bool shift = false, bool command = false)
    {
        Screen.Focus.Press(new(key, shift, command));
        Wait(0);
    }

    /// <summary>
    /// The position of the text, or null if it can't be read. Exact matches take precedence, then text on buttons, then
    /// the topmost text.
    /// </summary>
    SKPoint? FindText(string text)
    {
        var topmostFirst = ScreenText.ReadAll(Screen).Where(seen => seen.Contains(text)).Reverse();
        var bestFirst = topmostFirst
            .OrderByDescending(seen => seen.Is(text))
            .ThenByDescending(seen => ButtonsAt(CenterOf(seen.Area)).Any());
        var best = bestFirst.FirstOrDefault(seen => seen.IsReadableOn(Screen));
        return best == null ? null : CenterOf(best.Area);
    }

    /// <summary>
    /// Whether taps reach a node: neither the node nor anything that contains it is disabled, locked or ignores input.
    /// </summary>
    static bool CanPress(Node? node)
    {
        for (var around = node; around != null; around = around.Parent)
            if (around is Pressable { Enabled: false } or Pressable { Locked: true } or View { IgnoresInput: true })
                return false;
        return true;
    }

    IEnumerable<Pressable> ButtonsAt(SKPoint at) =>
        Screen
            .DescendantsAndSelf()
            .OfType<Pressable>()
            .Where(button => button.IsVisible && button.ScreenArea.Contains(at));

    /// <summary>
    /// Whether a transparent node covers the position, as it does for a moment when a panel has just appeared.
    /// </summary>
    bool IsCovered(SKPoint at)
    {
        var topNode = Screen
            .DescendantsAndSelf()
            .LastOrDefault(node => node.BlocksPointer && node.IsVisible && node.ScreenArea.Contains(at));
        bool isPlainNode = topNode?.GetType() == typeof(Node);
        return isPlainNode && topNode!.Parent is PromptPanel;
    }

    bool IsDoubleClick(SKPoint at) =>
        Screen.Time.Real - Screen.LastInputAt < DoubleClickSeconds
        && SKPoint.Distance(at, Screen.Pointer.Position) < MaxMovement;

    static SKPoint CenterOf(SKRect place) => new(place.MidX, place.MidY);

    /// <summary>Fails the test with a screenshot and all text on the screen.</summary>
    public void Fail(string what) => throw Failure(what);

    Exception Failure(string what, Exception? cause = null)
    {
        string path = Path.Combine(AppContext.BaseDirectory, "failed", $"{test}.png");
        Screenshot.Save(Screenshot.Take(Screen), path);
        string texts = string.Join('\n', ScreenText.ReadAll(Screen).Select(seen => seen.Text).Distinct());
        string message = $"{what}\n\nIt looks like this: {path}\n\nThe screen says:\n{texts}\n";
        return new InvalidOperationException(message, cause);
    }
}
