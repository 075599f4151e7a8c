namespace Vantrel.Game;

/// <summary>
/// Shows a tile for each cup that is open to the manager. The names are short, because all five tiles can appear side
/// by side.
/// </summary>
public sealed class CupTiles : Row
{
    const int MaxLongNames = 3;

    /// <summary>The lowest manager level at which the Alliance Cup is shown.</summary>
    const int AllianceCupLevel = 9;

    public readonly HomeTile AllianceCup = new("Alliance Cup", Icon.ShieldAccount, Palette.Violet);
    public readonly HomeTile WorldCup = new("World cup", Icon.Earth, Palette.Green);
    public readonly HomeTile YouthCup = new("Youth Cup", Icon.Sprout, Palette.Cyan);
    public readonly HomeTile IndependenceCup = new("Independence", Icon.ShieldStar, Palette.Green);
    public readonly HomeTile ChallengerCup = new("Challenger", Icon.TrophyVariant, Palette.GoldDeep);

    public CupTiles()
    {
        Gap = Space.Small;
        Children = [AllianceCup, WorldCup, YouthCup, IndependenceCup, ChallengerCup];
    }

    public void Show(DashboardData data, int managerLevel)
    {
        AllianceCup.Active = data.ShowAllianceCupIcon && managerLevel >= AllianceCupLevel;
        WorldCup.Active = data.ShowWorldCupIcon;
        YouthCup.Active = data.ShowYouthCupIcon;
        IndependenceCup.Show(data.ShowIndependenceCupIcon, data.IndependenceCupIconUrl, data.IndependenceCupIconId);
        var cup = data.ChallengerCupOffer;
        ChallengerCup.Show(cup.ShowIcon, cup.IconUrl, cup.IconId);
        FitNames();
    }

    /// <summary>Chooses names and sizes that fit, depending on how many tiles are shown side by side.</summary>
    void FitNames()
    {
        int visibleCount = Children.Count(tile => tile.Active);
        Active = visibleCount > 0;
        string suffix = visibleCount > MaxLongNames ? "" : " Cup";
        IndependenceCup.DisplayText = $"Independence{suffix}";
        ChallengerCup.DisplayText = $"Challenger{suffix}";
        foreach (var tile in Children.OfType<HomeTile>())
        {
            tile.IsAlone = visibleCount == 1;
            tile.IsNarrow = visibleCount == Children.Count;
        }
    }
}
