using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Vantrel.Game.Tests;

/// <summary>
/// Plays the game as a person does, without a window: reads what can be read on the screen, taps, types, and lets time
/// pass. What isn't there yet is waited for; what doesn't come fails the test, with a picture.
/// </summary>
public sealed class Play
{
    const float Frame = 1 / 60f;
    const double Patience = 6;

    /// <summary>Real seconds that a server gets at least, on a machine that has much else to do.</summary>
    const double ServerPatience = 20;

    /// <summary>Seconds between two looks at the screen: reading all that it says takes longer than to draw it.</summary>
    const double Glance = .05;

    /// <summary>What moves further in a frame can't be hit.</summary>
    const float Still = 1;

    readonly string test;
    Exception? error;

    public Play(Node page, [CallerMemberName] string test = "")
    {
        this.test = test;
        Screen.Failed += thrown => error ??= thrown;
        Screen.Guarded(() => Screen.Add(page));
        Wait(0);
    }

    public Screen Screen { get; } = new();

    /// <summary>Lets seconds of real time pass, and at least one frame.</summary>
    public void Wait(double seconds)
    {
        do
        {
            Screen.Step(Frame);
            if (error != null) throw Failure($"The game failed: {error.Message}", error);
            seconds -= Frame;
        }
        while (seconds > 0);
    }

    public void Until(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "") => Until(condition, Patience, what);

    public void Until(Func<bool> condition, double seconds, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        var real = Stopwatch.StartNew();
        for (double passed = 0; !condition(); passed += Glance)
        {
            if (passed > seconds && real.Elapsed.TotalSeconds > ServerPatience) throw Failure($"It never came to this: {what}");
            // other threads, such as a server's, need real time
            Thread.Sleep(1);
            Wait(Glance);
        }
    }

    /// <summary>A text can be read, alone or as part of another.</summary>
    public void See(string text) => Until(() => Says(text), what: $"\"{text}\" can be read");

    public void DontSee(string text) => Until(() => !Says(text), what: $"\"{text}\" is gone");

    /// <summary>Whether a text can be read right now.</summary>
    public bool Says(string text) => Reading.Of(Screen).Any(seen => seen.Says(text) && seen.Readable(Screen));

    /// <summary>Taps on a text, or on the button that it belongs to, once it can be pressed and stands still.</summary>
    public void Tap(string text)
    {
        SKPoint place = default;
        Until(() =>
        {
            var before = place;
            place = Look(text) ?? default;
            return place != default && SKPoint.Distance(place, before) < Still && Buttons(place).All(button => button.Enabled);
        }, what: $"\"{text}\" can be pressed");
        Tap(place);
    }

    /// <summary>Turns the wheel of the mouse until a text can be read.</summary>
    public void ScrollTo(string text) => Until(() =>
    {
        if (Says(text)) return true;
        Screen.Pointer.Wheel(Middle(Screen.Box), -1);
        return false;
    }, what: $"\"{text}\" can be read further down");

    public void Tap(Node node) => Tap(Middle(node.OnScreen));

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
        int steps = (int)Math.Ceiling(seconds / Frame);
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

    /// <summary>Where a text is: what says it and nothing else goes first, then what can be pressed, then what lies on top.</summary>
    SKPoint? Look(string text) => Reading.Of(Screen).Where(seen => seen.Says(text)).Reverse()
        .OrderByDescending(seen => seen.Is(text)).ThenByDescending(seen => Buttons(Middle(seen.Place)).Any())
        .FirstOrDefault(seen => seen.Readable(Screen)) is { } found ? Middle(found.Place) : null;

    IEnumerable<Pressable> Buttons(SKPoint at) => Screen.All().OfType<Pressable>().Where(button => button.Shown && button.OnScreen.Contains(at));

    static SKPoint Middle(SKRect place) => new(place.MidX, place.MidY);

    Exception Failure(string what, Exception? cause = null)
    {
        string path = Path.Combine(AppContext.BaseDirectory, "failed", $"{test}.png");
        Screenshot.Save(Screenshot.Take(Screen), path);
        string says = string.Join('\n', Reading.Of(Screen).Select(seen => seen.Text).Distinct());
        return new InvalidOperationException($"{what}\n\nIt looks like this: {path}\n\nThe screen says:\n{says}\n", cause);
    }
}
