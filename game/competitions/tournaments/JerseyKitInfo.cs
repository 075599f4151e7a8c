/*
 * Builds a tooltip button whose visibility and text depend on the card last given to Show. The
 * hint is produced by a function, so Describe reads the winner's kit only when the tip is asked
 * for.
 */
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
        button.Tip = () => new Hint(Describe(card.WinnerKit), "The winner's kit");
    }

    static string Describe(TournamentKit kit)
    {
        var sure = kit.SureRewards.JerseyPoints;
        var lucky = kit.LuckyRewards.JerseyPoints;
        string sureRarity = sure.RarityName.ToLowerInvariant();
        string luckyRarity = lucky.RarityName.ToLowerInvariant();
        // With 100 sure points of "Common" and 50 lucky ones of "Rare", the text promises 100
        // common points, perhaps 50 rare ones, and 150 in total.
        return $"{sure.Points} {sureRarity} jersey points are guaranteed. With luck, you'll also get "
            + $"{lucky.Points} {luckyRarity} ones, {sure.Points + lucky.Points} in total.";
    }
}
