using Vantrel.Core;
using Vantrel.Stage.Tests;

namespace Vantrel.Game.Tests;

public sealed class SettingsTests
{
    [Fact]
    public void Read_more_in_an_announcement_opens_the_linked_page()
    {
        var news = new AnnouncementPageData
        {
            Announcements =
            [
                new() { DateText = "Today", Content = "What a catch!\nhttps://vantrel.example/player/show/17" },
            ],
        };
        var page = new GamePage(
            new ToSettings(OpenUpdatesTab: true),
            (ApiHelper.GetSettings(), new SettingsData()),
            (ApiHelper.GetAppUpdates(), new AppUpdatesData()),
            (ApiHelper.GetAnnouncementList(0), news),
            (
                ApiHelper.GetPlayerProfile(17, false),
                new PlayerProfileData { Status = ResponseStatus.Error, Message = "He caught it." }
            )
        );
        page.Game.Preferences.SetString("website", "https://vantrel.example");
        var driver = new ScreenDriver(page);
        driver.Tap("Read more");
        driver.See("He caught it.");
    }

    [Fact]
    public void Loading_more_announcements_repeats_none_when_a_new_one_has_arrived()
    {
        List<Announcement> all =
        [
            .. Enumerable.Range(1, 4).Select(number => new Announcement { Content = $"News {number}" }),
        ];
        var page = new GamePage(
            new ToSettings(OpenUpdatesTab: true),
            (ApiHelper.GetSettings(), new SettingsData()),
            (ApiHelper.GetAppUpdates(), new AppUpdatesData()),
            new CannedAnswer(ApiHelper.GetAnnouncementList(0).Path, request =>
            {
                int offset = request.Equals(ApiHelper.GetAnnouncementList(0)) ? 0 : 2;
                return new AnnouncementPageData
                {
                    Announcements = [.. all.Skip(offset).Take(2)],
                    HasMoreAnnouncements = offset == 0,
                };
            })
        );
        var driver = new ScreenDriver(page);
        driver.See("News 2");
        all.Insert(0, new() { Content = "News 0" });
        driver.Tap("More");
        driver.See("News 3");
        Assert.Single(driver.Screen.DescendantsAndSelf().OfType<Paragraph>().Select(line => line.Text), "News 2");
    }

    [Theory]
    [InlineData(ResponseStatus.EmailRefused, "", "12")]
    [InlineData(ResponseStatus.PhoneNumberRefused, "12", "")]
    public void A_refused_contact_detail_gets_the_focus_to_be_corrected(string status, string number, string email)
    {
        var page = new GamePage(
            new ToContactDetails(),
            (ApiHelper.GetSettings(), new SettingsData()),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()),
            (
                ApiHelper.StoreUserContactDetails(0, "", "", ""),
                new ApiResponse { Status = status, Message = "Not like that" }
            )
        );
        var driver = new ScreenDriver(page);
        driver.Tap("Code");
        driver.Tap("Send");
        driver.See("Not like that");
        driver.Type("12");
        var form = page.Game.FindDeep<ContactView>()!;
        Assert.Equal((number, email), (form.Number.Text, form.Email.Text));
    }

    [Fact]
    public void Contact_form_is_prefilled_with_the_login_email_address()
    {
        const string Login = "ann@larks.example";
        var page = new GamePage(
            new ToContactDetails(),
            (ApiHelper.GetSettings(), new SettingsData { UserFields = new() { Email = Login } })
        );
        new ScreenDriver(page).See(Login);
        Assert.True(page.Game.FindDeep<ContactView>()!.SkipButton.Active);
    }

    [Fact]
    public void Logging_out_deletes_the_token_and_ends_the_servers_session()
    {
        using var server = new TestHttpServer(
            async (_, _, response) =>
                await response.OutputStream.WriteAsync("""{"status":"SUCCESS","is_logout_allowed":true}"""u8.ToArray())
        );
        var preferences = new MemoryPreferences();
        preferences.SetString("auth_token", "secret");
        var game = TestGames.Create(server.Address.TrimEnd('/'), preferences);
        var driver = new ScreenDriver(game);
        game.Display.HasAnimations = false;
        driver.Screen.RunGuarded(() => game.Go(new ToSettings()));
        driver.Tap("Log out");
        driver.Tap("Yes");
        driver.WaitUntil(() =>
            server.RequestedUrls.Exists(url => url.Contains("/session/logout") && url.Contains("secret"))
        );
        Assert.Null(preferences.AuthToken);
        Assert.False(driver.Screen.ReducesMotion);

        // a late response must not bring the manager's data back
        game.Server.UpdateManager(new() { UserId = 5 });
        Assert.Equal(-1, game.Manager.UserId);
    }
}
