namespace Vantrel.Game;

/// <summary>The end of a match, and the ways out of it.</summary>
public sealed partial class MatchClient
{
    /// <summary>Whoever leaves now loses the match.</summary>
    public bool UnderWay { get; private set; }

    void Leave() => game.showConfirmationDialog(
        "Confirm navigation", "You will forfeit the match if you leave while it is in progress.\nAre you sure you want to leave and lose the match?",
        "No", "Yes", null, () => loadMainScene("DASHBOARD"), clicking_outside_callback: "positive");

    void loadMainScene(string navigate_page) => game.loadMainScene(navigate_page);

    async Task End()
    {
        UnderWay = false;
        speed.resetTimeScale();
        await Shout.Over(view.StadiumContainer, match.result_message, Palette.Gold).Ended();
    }
}
