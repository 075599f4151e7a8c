namespace Vantrel.Game;

/// <summary>Something that the assistant explains step by step, with the parts concerned lit up.</summary>
/// <typeparam name="T">The type of what is explained: a page's view, or a part that is created with the page's contents.</typeparam>
/// <param name="Key">The name under which the machine remembers that the lesson was given. Empty if the caller decides when to give it.</param>
public sealed record Lesson<T>(string Key, LessonStep<T>[] Steps);

/// <param name="Message">The assistant's text. Empty if the lit part needs no explanation.</param>
/// <param name="Target">Returns the part to light up. If it is null, the whole page is dark.</param>
public sealed record LessonStep<T>(string Message, Func<T, Node>? Target = null)
{
    /// <summary>Whether the manager continues by pressing the lit part, which also does what it usually does. Otherwise any tap continues.</summary>
    public bool NeedsPress { get; init; }

    /// <summary>
    /// Whether the lit part can be used while it is explained: any tap continues, and a tap on the lit part also does what it usually does, so that the
    /// manager needn't press twice.
    /// </summary>
    public bool CanUseTarget { get; init; }

    /// <summary>The event that is logged when a new manager continues. Empty if none is.</summary>
    public string Log { get; init; } = "";

    /// <summary>The event that is logged for new managers: with "_SEEN" appended when the lesson begins, and with "_CLICKED" when they continue.</summary>
    public string EventPrefix { get; init; } = "";
}

/// <summary>A message from the assistant that isn't about any part of the page. The manager continues with a button, or with a tap.</summary>
/// <param name="Key">See <see cref="Lesson{T}"/>.</param>
public sealed record Advice(string Key, string Message, string Button = "", Mood Mood = Mood.Normal)
{
    /// <summary>The event that is logged when a new manager continues. Empty if none is.</summary>
    public string Log { get; init; } = "";
}

/// <summary>A hand that shows what to press, only once and without words.</summary>
/// <param name="Key">See <see cref="Lesson{T}"/>.</param>
public sealed record PointingHint<T>(string Key, Func<T, Node> Target, Direction Direction);
