namespace Vantrel.Game;

/// <summary>Something that the assistant explains step by step. Each step can highlight a part of the page.</summary>
/// <typeparam name="T">The type of what is explained: a page's view, or a part that is created with the page's
/// contents.</typeparam>
/// <param name="Key">The name under which the machine remembers that the lesson was given. Empty if the caller decides
/// when to give it.</param>
public sealed record Lesson<T>(string Key, LessonStep<T>[] Steps);

/// <param name="Message">The assistant's text. Empty if the highlighted part needs no explanation.</param>
/// <param name="Target">Returns the part to highlight. If it is null, the whole page is dark.</param>
public sealed record LessonStep<T>(string Message, Func<T, Node>? Target = null)
{
    /// <summary>
    /// Whether the manager has to press the highlighted part to continue. The press also has its usual effect. If
    /// false, any tap continues.
    /// </summary>
    public bool NeedsPress { get; init; }

    /// <summary>
    /// Whether the highlighted part can be used while it is explained. Any tap continues, and a tap on the highlighted
    /// part also has its usual effect, so that the manager needn't press twice.
    /// </summary>
    public bool CanUseTarget { get; init; }

    /// <summary>The event that is logged when a new manager continues. Empty for none.</summary>
    public string Log { get; init; } = "";

    /// <summary>
    /// The prefix of two events that are logged for new managers: one ending in "_SEEN" when the lesson starts, and one
    /// in "_CLICKED" when they continue.
    /// </summary>
    public string EventPrefix { get; init; } = "";
}

/// <summary>
/// A message from the assistant that isn't about any part of the page. The manager continues with a button, or with a
/// tap.
/// </summary>
/// <param name="Key">See <see cref="Lesson{T}"/>.</param>
public sealed record Advice(string Key, string Message, string Button = "", Mood Mood = Mood.Normal)
{
    /// <summary>The event that is logged when a new manager continues. Empty for none.</summary>
    public string Log { get; init; } = "";
}

/// <summary>A hand that shows what to press. It appears only once, and without a message.</summary>
/// <param name="Key">See <see cref="Lesson{T}"/>.</param>
public sealed record PointingHint<T>(string Key, Func<T, Node> Target, Direction Direction);
