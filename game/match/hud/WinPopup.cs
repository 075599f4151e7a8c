/*
 * Chooses title and prize by one test, whether the match was the final, puts the prize before the
 * team's name and the result, and springs it up on start.
 */
namespace Vantrel.Game;

/// <summary>Celebrates a win in the warm-up cup, with the crest of the manager's club or, after the final, with the cup.</summary>
sealed class WinPopup(Match match) : Celebration(IsCupOf(match) ? "The cup is yours!" : "Well played!", "Continue", Icon.ChevronRight)
{
    const float Size = 340, PrizeAt = .25f;

    /// <summary>
    /// Field initializers run before the base constructor, so this is already set if Celebration
    /// asks for Centerpiece or Parts while it is being constructed.
    /// </summary>
    readonly Column prize = new()
    {
        Grow = 1, Along = .5f, Cross = Cross.Center,
        Children =
        [
            IsCupOf(match)
                ? new Drawn((canvas, r) => Trophy.Cup(canvas, r.MidX, r.MidY, r.Height, Metal.Bronze)) { Width = Size, Height = Size, Kept = true, Bleed = 20 }
                : new ClubCrest(match.HomeTeamClubLogoUrl, Size),
        ],
    };

    protected override Node Centerpiece => prize;

    static bool IsCupOf(Match match) => match.Occasion == WarmUpRound.Final;

    protected override Node[] Parts() =>
    [
        prize, new Headline(match.HomeTeamName, Letter.BigTitle) { Align = .5f },
        new Paragraph(Format.Lines(match.Occasion, Format.Capitalized(match.ResultMessage)), Letter.Body) { Align = .5f },
    ];

    protected override void OnStart()
    {
        base.OnStart();
        SpringUp(prize, PrizeAt);
    }
}
