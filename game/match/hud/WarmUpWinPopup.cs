namespace Vantrel.Game;

/// <summary>
/// Celebrates a win in the warm-up cup, with the crest of the manager's club or, after the final, with the cup.
/// </summary>
sealed class WarmUpWinPopup(Match match)
    : Celebration(IsFinal(match) ? "The cup is yours!" : "Well played!", "Continue", Icon.ChevronRight)
{
    const float Size = 340;
    const float PrizeDelay = .25f;

    readonly Column prize = new()
    {
        Grow = 1,
        Justify = .5f,
        Align = Align.Center,
        Children =
        [
            IsFinal(match)
                ? new DrawnNode((canvas, r) => Trophy.DrawCup(canvas, r.MidX, r.MidY, r.Height, Metal.Bronze))
                {
                    Width = Size,
                    Height = Size,
                    IsCached = true,
                    Bleed = 20,
                }
                : new ClubCrest(match.HomeTeamClubLogoUrl, Size),
        ],
    };

    protected override Node Centerpiece => prize;

    static bool IsFinal(Match match) => match.Occasion == WarmUpRound.Final;

    protected override Node[] BuildParts() =>
        [
            prize,
            new Headline(match.HomeTeamName, TextStyles.BigTitle) { Align = .5f },
            new Paragraph(Format.Lines(match.Occasion, Format.Capitalized(match.ResultMessage)), TextStyles.Body)
            {
                Align = .5f,
            },
        ];

    protected override void OnStart()
    {
        base.OnStart();
        AnimateIn(prize, PrizeDelay);
    }
}
