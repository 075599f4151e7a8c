namespace Vantrel.Game;

/// <summary>What every player's page has, however it looks.</summary>
public interface IProfileView
{
    Node Stars { get; }

    /// <summary>His form and fitness.</summary>
    Node Condition { get; }

    /// <summary>Makes him better.</summary>
    Node Improve { get; }

    RenameOffer RenameOffer { get; }
    CareerPath Career { get; }
    TraitsPanel Traits { get; }
    int Section { get; set; }
    bool ShowsTraits { get; }

    void OpenTraits();
}
