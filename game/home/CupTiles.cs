namespace Vantrel.Game;

/// <summary>
/// Shows a tile for each cup that is open to the manager. The names are short, because all five tiles can appear side
/// by side.
/// </summary>
public sealed class CupTiles : Row
{
    const int MaxLongNames = 3;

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
        AllianceCup.Active = data.ShowAllianceCupIcon && managerLevel > 8;
        WorldCup.Active = data.ShowWorldCupIcon;
        YouthCup.Active = data.ShowYouthCupIcon;
        IndependenceCup.Show(data.ShowIndependenceCupIcon, data.IndependenceCupIconUrl, data.IndependenceCupIconId);
        var cup = data.ChallengerCupOffer;
        ChallengerCup.Show(cup.ShowIcon, cup.IconUrl, cup.IconId);
        int shown = Children.Count(tile => tile.Active);
        Active = shown > 0;
        // long names don't fit when there are many tiles side by side
        string end = shown > MaxLongNames ? "" : " Cup";
        IndependenceCup.DisplayText = $"Independence{end}";
        ChallengerCup.DisplayText = $"Challenger{end}";
        foreach (var tile in Children.OfType<HomeTile>())
        {
            tile.IsAlone = shown == 1;
            tile.IsNarrow = shown == Children.Count;
        }
    }
}
