namespace Vantrel.Game;

/// <summary>Tells who has won a series and what it brings, once all matches have been played, perhaps while the manager was away.</summary>
sealed class SeriesEndNews : News
{
    protected override string[] Types => [NewsKind.SeriesEnd];

    public override Worth Worth => Worth.Result;

    public override StoryLine InAStory(UniversalPopup popup) => new(Icon.Tournament, Palette.Orange, popup.Message, "challenge");

    public override async Task Tell(UniversalPopupController desk, UniversalPopup popup)
    {
        var (sign, rival) = (AnnouncementView.Sign(Icon.Tournament, Palette.Orange), popup.GenericUniversalPopupData);
        var view = new AnnouncementView("Five matches later", popup.Message, sign, "Their club", later: "OK");
        await desk.Show(view);
        if (view.Goes) desk.Game.Follow(rival.BrowserLink, rival.PrefabPath, rival.BundleData);
    }
}
