namespace Vantrel.Game;

/// <summary>The manager's crest in the light, and how his team has won.</summary>
sealed class WinPopup(Match match) : Celebration("Victory!", "Continue", Icon.ChevronRight)
{
    const float CrestAt = .25f;

    readonly Column crest = new() { Grow = 1, Along = .5f, Cross = Cross.Center, Children = [new ClubCrest(match.HomeTeamClubLogoUrl, 340)] };

    protected override Node Centerpiece => crest;

    protected override Node[] Parts() =>
    [
        crest, new Headline(match.HomeTeamName, Letter.BigTitle) { Align = .5f },
        new Paragraph(Format.Capitalized(match.ResultMessage[(match.ResultMessage.LastIndexOf(" won ", StringComparison.Ordinal) + 1)..]), Letter.Body)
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
