namespace Vantrel.Game;

/// <summary>A round of a cup is won: the manager's crest in the light, and by how much.</summary>
sealed class WinPopup(Match match) : Celebration("Well played!", "Continue", Icon.ChevronRight)
{
    const float CrestAt = .25f;

    readonly Column crest = new() { Grow = 1, Along = .5f, Cross = Cross.Center, Children = [new ClubCrest(match.HomeTeamClubLogoUrl, 340)] };

    protected override Node Centerpiece => crest;

    protected override Node[] Parts() =>
    [
        crest, new Headline(match.HomeTeamName, Letter.BigTitle) { Align = .5f },
        new Paragraph(
            $"{match.Occasion} {match.ResultMessage[(match.ResultMessage.LastIndexOf(" won ", StringComparison.Ordinal) + 1)..]}", Letter.Body)
        {
            Align = .5f,
        },
    ];

    protected override void OnStart()
    {
        base.OnStart();
        SpringUp(crest, CrestAt);
    }
}
