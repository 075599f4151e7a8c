namespace Vantrel.Game;

/// <summary>The parts that every layout of a player's page has.</summary>
public interface IProfileView
{
    Node Stars { get; }

    /// <summary>The part that shows the player's form and fitness.</summary>
    Node Condition { get; }

    /// <summary>The button that shows how the player can be improved.</summary>
    Node Improve { get; }

    RenameOffer RenameOffer { get; }
    CareerPath Career { get; }
    TraitsPanel Traits { get; }
    int Section { get; set; }
    bool ShowsTraits { get; }

    void OpenTraits();
}
