namespace Vantrel.Game;

/// <param name="Batting">The opponent's players in batting order.</param>
/// <param name="Bowling">The opponent's bowlers, with their overs.</param>
/// <param name="Own">The strength of the manager's own side, or null if the manager is only a spectator.</param>
/// <param name="Powerplay">The server's description of the opponent's powerplay. Empty if nothing is known.</param>
/// <param name="ShowsBowling">Whether to show the bowlers first instead of the batting order.</param>
[Page("OpponentTeamPopup", "Opponents", Icon.Eye, Placement = PagePlacement.Popup)]
public sealed record ToOpponentSide(
    string Name,
    string Logo,
    IReadOnlyList<Player> Batting,
    IReadOnlyList<Player> Bowling,
    (float Batting, float Bowling)? Own,
    string Powerplay = "",
    int Shirt = 0,
    bool ShowsBowling = false
) : Route;

public sealed class OpponentSideController : BaseController<OpponentSideView, ToOpponentSide>
{
    protected override void OnStart()
    {
        View.Photo.Shirt = Shirts.Of(Args.Shirt).DistinctFrom(Game.Shirt);
        View.Show(Args.Name, Args.Logo, Args.Powerplay, Args.Batting, Args.Bowling);
        ShowStrength(View.Photo.Strength);
        View.ShowOrder(Args.ShowsBowling);
    }

    void ShowStrength(StrengthBoard board)
    {
        var opponentStrength = SideStrength.Of(Args.Batting);
        if (Args.Own is { } ownStrength)
        {
            board.ShowClubs(Game.Manager.ClubLogoUrl, Args.Logo);
            board.Show(ownStrength, opponentStrength);
        }
        else
        {
            board.ShowClubs(Args.Logo, Args.Logo);
            board.Show(opponentStrength, other: null);
        }
    }
}
