/*
 * Picks the title and the prize by whether the match was the final, and uses one and the same
 * column as centerpiece, as first part and as the node that is animated in.
 */
namespace Vantrel.Game;

/// <summary>
/// Celebrates a win in the warm-up cup, with the crest of the manager's club or, after the final, with the cup.
/// </summary>
sealed class WarmUpWinPopup(Match match)
    : Celebration(IsFinal(match) ? "The cup is yours!" : "Well played!", "Continue", Icon.ChevronRight)
{
    const float Size = 340;
    const float PrizeDelay = .25f;

    /// <summary>
    /// Created once, because Centerpiece, BuildParts and OnStart must all mean the same node; with
    /// a new one for each, the animation would miss the one that is shown.
    /// </summary>
    readonly Column prize = new()
    {
        Grow = 1,
        Justify = .5f,
        Align = Align.Center,
        Children = [IsFinal(match) ? CreateCup() : new ClubCrest(match.HomeTeamClubLogoUrl, Size)],
    };

    protected override Node Centerpiece => prize;

    /// <summary>
    /// Static, since the base constructor's arguments and the initializer of prize can't call
    /// instance methods.
    /// </summary>
    static bool IsFinal(Match match) => match.Occasion == WarmUpRound.Final;

    static DrawnNode CreateCup() =>
        new((canvas, area) => Trophy.DrawCup(canvas, area.MidX, area.MidY, area.Height, Metal.Bronze))
        {
            Width = Size,
            Height = Size,
            IsCached = true,
            Bleed = 20,
        };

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
