namespace Vantrel.Trials;

/// <summary>
/// An action on a page, such as pressing a button, described so that it can be repeated in another game.
/// </summary>
/// <param name="Kind">A description of the control and of the nodes that contain it. It is the same in all rows of a
/// list.</param>
/// <param name="Index">The index of the control among those of the same kind.</param>
/// <param name="Text">The text on the control.</param>
/// <param name="Position">Where to press the control, or which of the possible targets to drag it to, from 0 to
/// 1.</param>
sealed record UserAction(string Kind, int Index, string Text = "", float Position = .5f)
{
    /// <summary>Goes back with the Escape key.</summary>
    public static readonly UserAction Escape = new("Escape", 0);

    public override string ToString() => Text == "" ? Kind.Split('<')[0] : $"\"{Text}\"";
}
