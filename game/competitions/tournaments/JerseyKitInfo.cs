namespace Vantrel.Game;

/// <summary>
/// A button that explains what the winner's jersey kit contains. Hidden in tournaments with other prizes.
/// </summary>
public sealed class JerseyKitInfo : Column
{
    readonly Button button = new("What's in the kit?", ButtonKind.Gold) { Icon = Icon.TreasureChest, Small = true };

    public JerseyKitInfo() => Add(button);

    public void Show(TournamentCard card)
    {
        Active = card.PrizeType == "jersey_points";
        var sure = card.WinnerKit.SureRewards.JerseyPoints;
        var lucky = card.WinnerKit.LuckyRewards.JerseyPoints;
        button.Tip = () =>
            new Hint(
                $"{sure.Points} {sure.RarityName.ToLowerInvariant()} jersey points are guaranteed. With luck, you'll also get "
                    + $"{lucky.Points} {lucky.RarityName.ToLowerInvariant()} ones, {sure.Points + lucky.Points} in total.",
                "The winner's kit"
            );
    }
}
