/*
 * Connects the tiles of the popup to the pages they lead to, and runs the sponsor's clip. The tile
 * for the clip gets its action only once the data has loaded, because the data decides between
 * playing the clip and telling why there is none. After a clip has been watched to the end, the
 * reward is requested and the data is loaded again, which sets the tile anew.
 */
namespace Vantrel.Game;

/// <param name="PlaysClip">Whether to start the sponsor's clip immediately.</param>
[Page("FreeGlintcoinsPage", "Free Glintcoins", Icon.Gift, Placement = PagePlacement.Popup)]
public sealed record ToFreeGlintcoins(bool PlaysClip = false) : Route;

/// <summary>Lists the ways to get Glintcoins for free.</summary>
public sealed class FreeGlintcoinsController : BaseController<FreeGlintcoinsView, ToFreeGlintcoins>
{
    protected override void OnStart()
    {
        View.CloseButton.Pressed = Close;
        Wire(
            View.HelpButton,
            new ToGameManualCategory(ManualTopic.Glintcoins, ExpandRowNumber: 1),
            "DASHBOARD_FREE_GLINTCOINS_TOOLTIP_CLICKED",
            sells: true
        );
        Wire(View.Week, new ToDailyReward());
        Wire(View.Achievements, OpenAchievements, "CREDITS_EARN_CLICKED", sells: true);
        Wire(View.Invite, new ToFriends(), "DASHBOARD_FREE_GLINTCOINS_INVITES_CLICKED", sells: true);
        // The clip isn't started directly. The tile is pressed after loading, so this way in
        // passes the same check as a press by the manager.
        Refresh(loaded: Args.PlaysClip ? View.Clip.Press : null);
    }

    void OpenAchievements()
    {
        if (Game.CheckUnlocked(new ToAchievements()))
            View.Achievements.Go(new ToAchievements());
    }

    /// <param name="loaded">Called when the page shows the new data.</param>
    void Refresh(Action? loaded = null) => Load(View, ApiHelper.GetFreeGlintcoinsData(), data =>
        {
            View.Show(data);
            // Set again on each load, so that a press uses the newest data. It has to come before
            // the callback below, which may press this very tile.
            View.Clip.Pressed = () => OpenClip(data);
            Game.Home.Patch(home => home.CanWatchRewardedVideo = data.CanWatchVideo);
            loaded?.Invoke();
        });

    void OpenClip(FreeGlintcoinsData data)
    {
        if (data.CanWatchVideo)
        {
            Run(PlayClip);
            return;
        }
        Game.Events.LogSalesEvent("DASHBOARD_FREE_GLINTCOINS_RV_UNAVAILABLE" + data.WhyNoVideo);
        Game.Dialogs.ShowToast(data.WhyNoVideo);
    }

    /// <summary>Plays the sponsor's clip. The manager is only rewarded for watching it to the end.</summary>
    async Task PlayClip()
    {
        Game.Events.LogSalesEvent("DASHBOARD_FREE_GLINTCOINS_RV_CLICKED");
        var clip = Show(new SponsorClip());
        await clip.UntilClosed();
        if (!clip.IsOver)
            return;
        // Read before the request, so that the animation can count from the old balance to the new
        // one.
        double glintcoinsBefore = Game.Manager.Glintcoins;
        if (await Request(ApiHelper.CollectClipReward()) is { } answer)
        {
            Game.Dialogs.ShowToast(answer);
            Game.Rewards.AnimateGlintcoins(View.Clip, glintcoinsBefore, Game.Manager.Glintcoins);
        }
        // Runs even if no answer came. No callback is passed, so the clip doesn't start again by
        // itself.
        Refresh();
    }
}
