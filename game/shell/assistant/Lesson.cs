namespace Vantrel.Game;

/// <summary>Something that the assistant explains, step by step, in the light of what it is about.</summary>
/// <typeparam name="T">What it is about: a page's view, or a part that comes with its contents.</typeparam>
/// <param name="Told">Under this name the machine keeps that it has been explained; empty: whoever has it explained knows when.</param>
public sealed record Lesson<T>(string Told, LessonStep<T>[] Steps);

/// <param name="Message">Without one, what is lit speaks for itself.</param>
/// <param name="Target">What is lit; without one, all is dark.</param>
public sealed record LessonStep<T>(string Message, Func<T, Node>? Target = null)
{
    /// <summary>The manager goes on by pressing what is lit, which does what it always does. Otherwise any tap goes on.</summary>
    public bool IsPressed { get; init; }

    /// <summary>Any tap goes on, and one on what is lit does what it always does there: who is asked for a press needn't press twice.</summary>
    public bool IsUsable { get; init; }

    /// <summary>What is logged of new managers when they have gone on.</summary>
    public string Log { get; init; } = "";

    /// <summary>What is logged of new managers with "_SEEN" when it is shown to them, and with "_CLICKED" when they have gone on.</summary>
    public string Track { get; init; } = "";
}

/// <summary>Words of the assistant that are about nothing on the page, with a button or a tap that goes on.</summary>
/// <param name="Told">As a <see cref="Lesson{T}"/> has it.</param>
public sealed record Advice(string Told, string Message, string Button = "", Mood Mood = Mood.Normal)
{
    /// <summary>What is logged of new managers when they have gone on.</summary>
    public string Log { get; init; } = "";
}

/// <summary>A hand that shows once, without a word, what to press.</summary>
/// <param name="Told">As a <see cref="Lesson{T}"/> has it.</param>
public sealed record Gesture<T>(string Told, Func<T, Node> Target, Direction Direction);
