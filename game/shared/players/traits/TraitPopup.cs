namespace Vantrel.Game;

/// <summary>Shows one of a player's traits in a popup over the player's page.</summary>
public sealed class TraitPopup : PopupView
{
    public readonly TraitPanel Trait = new();

    public TraitPopup()
    {
        CloseButton.Anchor = new(1, 0);
        CloseButton.Shift = new(-2 * Space.Medium, 2 * Space.Medium);
    }

    /// <summary>
    /// Keyboard navigation starts at the buttons for learning the trait, and skips the one that removes it.
    /// </summary>
    protected override Node TabStartsAfter => Trait.Stage;

    protected override Node Build() => new Node { Children = [Trait, CloseButton] };
}
