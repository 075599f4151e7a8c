/*
 * Builds the headline and the rematch button for a finished match from the data passed in. The two
 * factories don't call each other and keep no state, so a page can use either alone. Wiring the
 * button's press is left to the caller.
 */
namespace Vantrel.Game;

/// <summary>Creates the parts that a finished match's summary page and its news popup have in common.</summary>
static class ResultParts
{
    public static Button CreateRevengeButton(PostMatchActions match)
    {
        // Zero counts as a discount here: -1 gives plain "Take revenge", 0 gives "0% off".
        const int NoDiscount = -1;
        bool hasDiscount = match.RevengeDiscount > NoDiscount;
        string text = hasDiscount ? $"Take revenge · {match.RevengeDiscount}% off" : "Take revenge";
        return new(text, ButtonKind.Secondary)
        {
            Tip = match.RevengeMessage == "" ? null : () => new Hint(SimpleHtml.ToPlainText(match.RevengeMessage)),
            Icon = Icon.Sword,
            Height = Space.MainButton,
            Cost = match.GlintcoinsForRevenge < 1 ? null : (Currency.Glintcoins, $"{match.GlintcoinsForRevenge}"),
        };
    }

    /// <summary>
    /// An outcome without its own arm still gets a neutral title, so a new enum value won't throw
    /// here.
    /// </summary>
    public static ShinyText CreateTitle(MatchOutcome outcome)
    {
        var (text, topColor, middleColor) = outcome switch
        {
            MatchOutcome.Won => ("Victory", Palette.GoldLight, Palette.Gold),
            MatchOutcome.Lost => ("Defeat", SKColors.White, Palette.Muted.Darken(.15f)),
            MatchOutcome.Tied => ("A tie", SKColors.White, Palette.Cyan),
            MatchOutcome.CalledOff => ("No result", SKColors.White, Palette.Cyan),
            _ => ("The result", SKColors.White, Palette.Cyan),
        };
        SKColor edgeColor = outcome == MatchOutcome.Won ? new(0xFF5A2A08) : Palette.Ink;
        return new(text, TextStyles.Huge, Fill.Vertical(topColor, middleColor, middleColor.Darken(.15f)), edgeColor);
    }
}
