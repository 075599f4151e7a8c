using Vantrel.Core;
using Vantrel.Stage.Tests;

namespace Vantrel.Game.Tests;

public sealed class SettingsTests
{
    [Fact]
    public void Read_more_in_an_announcement_opens_the_linked_page()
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

    [Fact]
    public void Loading_more_announcements_repeats_none_when_a_new_one_has_arrived()
    {
        List<Announcement> all = [.. Enumerable.Range(1, 4).Select(number => new Announcement { Content = $"News {number}" })];
        var page = new RealPage(new ToSettings(OpenUpdatesTab: true), (ApiHelper.SettingsPageData(), new SettingsData()),
            (ApiHelper.GetAppUpdates(), new AppUpdatesData()), new CannedAnswer(ApiHelper.GetAnnouncementList(0).Path, address =>
            {
                int offset = address.Equals(ApiHelper.GetAnnouncementList(0)) ? 0 : 2;
                return new AnnouncementPageData { Announcements = [.. all.Skip(offset).Take(2)], HasMoreAnnouncements = offset == 0 };
            }));
        var play = new Play(page);
        play.See("News 2");
        all.Insert(0, new() { Content = "News 0" });
        play.Tap("More");
        play.See("News 3");
        Assert.Single(play.Screen.All().OfType<Paragraph>().Select(line => line.Text), "News 2");
    }

    [Theory]
    [InlineData(AnswerStatus.EmailRefused, "", "12")]
    [InlineData(AnswerStatus.PhoneNumberRefused, "12", "")]
    public void A_refused_contact_detail_gets_the_focus_to_be_corrected(string status, string number, string email)
    {
        var page = new RealPage(new ToContactDetails(), (ApiHelper.SettingsPageData(), new SettingsData()),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()),
            (ApiHelper.StoreUserContactDetails(0, "", "", ""), new ResponseDataModel { Status = status, Message = "Not like that" }));
        var play = new Play(page);
        play.Tap("Code");
        play.Tap("Send");
        play.See("Not like that");
        play.Type("12");
        var form = page.Game.FindDeep<ContactView>()!;
        Assert.Equal((number, email), (form.Number.Text, form.Email.Text));
    }

    [Fact]
    public void Contact_form_is_prefilled_with_the_login_email_address()
    {
        const string Login = "ann@larks.example";
        var page = new RealPage(new ToContactDetails(), (ApiHelper.SettingsPageData(), new SettingsData { UserFields = new() { Email = Login } }));
        new Play(page).See(Login);
        Assert.True(page.Game.FindDeep<ContactView>()!.SkipButton.Active);
    }

    [Fact]
    public void Logging_out_deletes_the_token_and_ends_the_servers_session()
    {
        using var server = new LocalServer(async (_, _, response) =>
            await response.OutputStream.WriteAsync("""{"status":"SUCCESS","is_logout_allowed":true}"""u8.ToArray()));
        var preferences = new MemoryPreferences();
        preferences.SetString("auth_token", "secret");
        var game = Games.New(server.Address.TrimEnd('/'), preferences);
        var play = new Play(game);
        game.Display.IsLively = false;
        play.Screen.Guarded(() => game.Go(new ToSettings()));
        play.Tap("Log out");
        play.Tap("Yes");
        play.Until(() => server.Asked.Exists(url => url.Contains("/session/logout") && url.Contains("secret")));
        Assert.Null(preferences.AuthToken);
        Assert.False(play.Screen.IsCalm);

        // a late response must not bring the manager's data back
        game.Server.Update(new() { UserId = 5 });
        Assert.Equal(-1, game.Manager.UserId);
    }
}
