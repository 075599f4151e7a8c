namespace Vantrel.Game;

/// <param name="Batting">In their order.</param>
/// <param name="Bowling">Those who bowl, with their overs.</param>
/// <param name="Own">The strength of the manager's own side.</param>
/// <param name="Powerplay">The server's words about it; none: nothing is known.</param>
/// <param name="ShowsBowling">He wants to know first how they bowl.</param>
[Page("OpponentTeamPopup", "Opponents", Icon.Eye, Place = PagePlace.Above)]
public sealed record ToOpponentSide(
    string Name, string Logo, IReadOnlyList<Player> Batting, IReadOnlyList<Player> Bowling, (float Batting, float Bowling) Own,
    string Powerplay = "", int Shirt = 0,
    bool ShowsBowling = false) : Way;

public sealed class OpponentSideController : BaseController<OpponentSideView, ToOpponentSide>
{
    protected override void Start()
    {
        View.Photo.Shirt = Jersey.KitOf(Given.Shirt);
        View.Show(Given.Name, Given.Logo, Given.Powerplay, Given.Batting, Given.Bowling);
        View.Photo.Strength.ShowClubs(Game.Manager.ClubLogoUrl, Given.Logo);
        View.Photo.Strength.Show(Given.Own, SideStrength.Of(Given.Batting));
        View.ShowOrder(Given.ShowsBowling ? 1 : 0);
    }
}
