/*
 * Turns the news that a series has ended into a story line and an announcement with a medal, whose
 * button leads to the link sent with the news.
 */
namespace Vantrel.Game;

/// <summary>Announces who has won a series, and what they get for it.</summary>
sealed class SeriesEndNews : News
{
    protected override string[] Types => [PopupKind.SeriesEnd];

    public override NewsPriority Priority => NewsPriority.Result;

    public override StoryLine GetStoryLine(NewsPopup popup) =>
        new(Icon.Tournament, Palette.Orange, popup.Message, "challenge");

    public override async Task Show(NewsPopupController controller, NewsPopup popup)
    {
        var medal = AnnouncementView.CreateMedal(Icon.Tournament, Palette.Orange);
        var view = new AnnouncementView("The series is over", popup.Message, medal, "See their club", later: "OK");
        // Waits for the announcement, because IsAccepted is only meaningful once the manager has
        // responded.
        await controller.Show(view);
        var link = popup.CustomPopup;
        if (view.IsAccepted)
            controller.Game.OpenLink(link.BrowserLink, link.PageName, link.PageArguments);
    }
}
