namespace Vantrel.Trials;

/// <summary>What a manager does on a page, so that it can be done once more on another day.</summary>
/// <param name="Kind">Where the control stands, without what differs from row to row.</param>
/// <param name="Nth">Among those of its kind.</param>
/// <param name="Says">The words on it.</param>
/// <param name="At">Where on it, or where to, as a part of all that there is.</param>
sealed record Deed(string Kind, int Nth, string Says = "", float At = .5f)
{
    /// <summary>Goes back with the Escape key.</summary>
    public static readonly Deed Escape = new("Escape", 0);

    public override string ToString() => Says == "" ? Kind.Split('<')[0] : $"\"{Says}\"";
}
