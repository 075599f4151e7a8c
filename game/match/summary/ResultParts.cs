namespace Vantrel.Game;

/// <summary>Creates the parts that a finished match's summary page and its news popup have in common.</summary>
static class ResultParts
{
    public static Button CreateRevengeButton(PostMatchActions match) =>
        new(
            match.RevengeDiscount < 0 ? "Take revenge" : $"Take revenge · {match.RevengeDiscount}% off",
            ButtonKind.Secondary
        )
        {
            Tip = match.RevengeMessage == "" ? null : () => new Hint(SimpleHtml.ToPlainText(match.RevengeMessage)),
            Icon = Icon.Sword,
            Height = Space.MainButton,
            Cost = match.GlintcoinsForRevenge < 1 ? null : (Currency.Glintcoins, $"{match.GlintcoinsForRevenge}"),
        };

    public static ShinyText CreateTitle(MatchOutcome outcome)
    {
        var (words, light, deep) = outcome switch
        {
            MatchOutcome.Won => ("Victory", Palette.GoldLight, Palette.Gold),
            MatchOutcome.Lost => ("Defeat", SKColors.White, Palette.Muted.Darker(.15f)),
            MatchOutcome.Tied => ("A tie", SKColors.White, Palette.Cyan),
            MatchOutcome.CalledOff => ("No result", SKColors.White, Palette.Cyan),
            _ => ("The result", SKColors.White, Palette.Cyan),
        };
        return new(
            words,
            TextStyles.Huge,
            Fill.Vertical(light, deep, deep.Darker(.15f)),
            outcome == MatchOutcome.Won ? new(0xFF5A2A08) : Palette.Ink
        );
    }
}
