namespace Vantrel.Game;

/// <param name="Words">What the club has asked for, or what the loan means.</param>
/// <param name="Receivers">Clubs that could have somebody. With several, the manager chooses.</param>
/// <param name="Players">Whoever could go to one of them.</param>
/// <param name="Meaning">What he agrees to. "{0}" is the name of the club.</param>
/// <param name="Lend">Asks the server.</param>
[Page("LendPlayerPopup", "Lend a player", Icon.AccountArrowRight, Place = PagePlace.Above)]
public sealed record ToLendPlayer(
    string Words, IReadOnlyList<User> Receivers, Func<User, IReadOnlyList<Player>> Players, string Meaning,
    Func<Player, User, Address<ResponseDataModel>> Lend) : Way;

/// <summary>The manager lends one of his players to another club of his alliance.</summary>
public sealed class LendPlayerController : BaseController<LendPlayerView, ToLendPlayer>
{
    protected override void Start()
    {
        var manager = Game.Manager;
        var own = new User { TeamId = manager.ClubId, TeamName = manager.TeamName, ClubLogoUrl = manager.ClubLogoUrl };
        View.Show(Given.Words, own, Given.Receivers, Given.Players);
        View.LendButton.Pressed = () => Run(Lend);
    }

    async Task Lend()
    {
        if (View is not { Player: { } player, Club: { } club }) return;
        if (!await Game.Dialogs.Confirms($"Lend {player.Name}?", string.Format(Given.Meaning, club.TeamName), "Lend him")) return;
        if (await Request(Given.Lend(player, club), refused: GiveUp) is not { } answer) return;
        View.Go().Then(() =>
        {
            View.Leave();
            Game.Dialogs.ShowToast(answer);
        });
    }

    /// <summary>Somebody else may have helped meanwhile: where he has come from, he sees how things are.</summary>
    void GiveUp(ResponseDataModel answer)
    {
        View.Leave();
        Game.Dialogs.ShowToast(answer);
    }
}
