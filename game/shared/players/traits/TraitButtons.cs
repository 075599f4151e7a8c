namespace Vantrel.Game;

/// <summary>The buttons for a trait: learn it at the academy, learn it at once, or finish early.</summary>
public sealed class TraitButtons : Row
{
    // disabled until a trait is shown
    public readonly Button JoinButton = new("To the academy")
    {
        Name = nameof(JoinButton),
        Icon = Icon.School,
        Grow = 1,
        Height = Space.MainButton,
        Enabled = false,
    };
    public readonly Button InstantButton = new("Learn now", ButtonKind.Gold)
    {
        Name = nameof(InstantButton),
        Width = 306,
        Height = Space.MainButton,
        Active = false,
    };
    public readonly Button FinishButton = new("Finish now", ButtonKind.Gold)
    {
        Name = nameof(FinishButton),
        Icon = Icon.ClockFast,
        Grow = 1,
        Height = Space.MainButton,
        Active = false,
        IsDefault = true,
    };

    /// <summary>
    /// Leads to tournaments, where players gain experience. Shown while no player can go to the academy.
    /// </summary>
    public readonly Button TournamentsButton = new("Play tournaments")
    {
        Name = nameof(TournamentsButton),
        Icon = Icon.Trophy,
        Grow = 1,
        Height = Space.MainButton,
        Active = false,
    };

    public TraitButtons()
    {
        Grow = 1;
        Gap = Space.Medium;
        Children = [InstantButton, JoinButton, FinishButton, TournamentsButton];
    }

    /// <inheritdoc cref="TraitTreesData.WhyNotJoinAcademy"/>
    public string WhyNotJoinAcademy { get; set; } = "";

    /// <summary>Whether the traits can only be viewed, because no player can learn one now.</summary>
    public bool IsReadOnly { get; set; }

    public void Show(PlayerTrait trait)
    {
        bool isStudying = trait.IsBeingLearnt;
        bool canJoin = trait.CanBeLearnt;
        // while no player can learn a trait, the manager can let them gain experience in tournaments
        TournamentsButton.Active = IsReadOnly;

        FinishButton.Active = isStudying && !IsReadOnly;
        FinishButton.Cost = GetCost(trait.CanUseFreeWeeksToFinish, trait.GlintcoinsToFinish);

        InstantButton.Active = canJoin && !isStudying && !IsReadOnly;
        InstantButton.Cost = GetCost(trait.CanUseFreeWeeksForInstantTrait, trait.GlintcoinsForInstantTrait);

        JoinButton.Active = !isStudying && !IsReadOnly;
        JoinButton.Enabled = canJoin && WhyNotJoinAcademy == "";
        JoinButton.Text = trait.IsLevelLearnt ? "Learnt" : "To the academy";
    }

    static (Currency, string)? GetCost(bool isFree, int glintcoins) =>
        isFree ? null : (Currency.Glintcoins, $"{glintcoins}");
}
