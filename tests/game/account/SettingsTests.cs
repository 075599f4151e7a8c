using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class SettingsTests
{
    [Fact]
    public void An_announcement_leads_to_what_it_is_about()
    {
        var news = new AnnouncementPageData { Announcements = [new() { Date = "Today", Content = "What a catch!\nhttps://vantrel.example/player/show/17" }] };
        var page = new RealPage(new ToSettings(OpenUpdatesTab: true), (ApiHelper.SettingsPageData(), new SettingsData()),
            (ApiHelper.GetAppUpdates(), new AppUpdatesData()), (ApiHelper.GetAnnouncementList(0), news),
            (ApiHelper.PlayerProfileUrl(17, false), new PlayerProfileData { Status = AnswerStatus.Error, Message = "He caught it." }));
        page.Game.Preferences.SetString("website", "https://vantrel.example");
        var play = new Play(page);
        play.Tap("Read more");
        play.See("He caught it.");
    }
}
