using Vantrel.Core;
using Vantrel.Stage.Tests;

namespace Vantrel.Game.Tests;

/// <summary>Tests the settings, the announcements beside them, and the form for contact details.</summary>
public sealed class SettingsTests
{
    static GamePage CreateAnnouncementsPage(params CannedAnswer[] responses) =>
        new(
            new ToSettings(OpenUpdatesTab: true),
            [
                (ApiHelper.GetSettings(), new SettingsData()),
                (ApiHelper.GetAppUpdates(), new AppUpdatesData()),
                .. responses,
            ]
        );

    [Fact]
    public void Read_more_in_an_announcement_opens_the_linked_page()
    {
        const string Website = "https://vantrel.example";
        var announcement = new Announcement
        {
            DateText = "Today",
            Content = $"What a catch!\n{Website}/player/show/17",
        };
        var playerPage = new PlayerProfileData { Status = ResponseStatus.Error, Message = "He caught it." };
        var page = CreateAnnouncementsPage(
            (ApiHelper.GetAnnouncementList(0), new AnnouncementPageData { Announcements = [announcement] }),
            (ApiHelper.GetPlayerProfile(17, false), playerPage)
        );
        page.Game.Preferences.SetString("website", Website);
        var driver = new ScreenDriver(page);

        driver.Tap("Read more");

        driver.See("He caught it.");
    }

    [Fact]
    public void Loading_more_announcements_repeats_none_when_a_new_one_has_arrived()
    {
        const int PageSize = 2;
        List<Announcement> announcements = [.. Enumerable.Range(1, 4).Select(number => CreateAnnouncement(number))];
        var page = CreateAnnouncementsPage(new CannedAnswer(ApiHelper.GetAnnouncementList(0).Path, request =>
            {
                bool isFirstPage = request.Equals(ApiHelper.GetAnnouncementList(0));
                return new AnnouncementPageData
                {
                    Announcements = [.. announcements.Skip(isFirstPage ? 0 : PageSize).Take(PageSize)],
                    HasMoreAnnouncements = isFirstPage,
                };
            }));
        var driver = new ScreenDriver(page);
        driver.See("News 2");

        // moves the second announcement to the next page
        announcements.Insert(0, CreateAnnouncement(0));
        driver.Tap("More");
        driver.See("News 3");

        var texts = driver.Screen.DescendantsAndSelf().OfType<Paragraph>().Select(line => line.Text);
        Assert.Single(texts, "News 2");

        static Announcement CreateAnnouncement(int number) => new() { Content = $"News {number}" };
    }

    [Theory]
    [InlineData(ResponseStatus.EmailRefused, "", "12")]
    [InlineData(ResponseStatus.PhoneNumberRefused, "12", "")]
    public void Refused_contact_detail_gets_the_focus_to_be_corrected(
        string status,
        string expectedNumber,
        string expectedEmail
    )
    {
        var refusal = new ApiResponse { Status = status, Message = "Not like that" };
        var page = new GamePage(
            new ToContactDetails(),
            (ApiHelper.GetSettings(), new SettingsData()),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()),
            (ApiHelper.StoreUserContactDetails(0, "", "", ""), refusal)
        );
        var driver = new ScreenDriver(page);
        driver.Tap("Code");
        driver.Tap("Send");
        driver.See("Not like that");

        driver.Type("12");

        var form = page.Game.FindDeep<ContactView>()!;
        Assert.Equal(expectedNumber, form.Number.Text);
        Assert.Equal(expectedEmail, form.Email.Text);
    }

    [Fact]
    public void Contact_form_is_prefilled_with_the_login_email_address()
    {
        const string Address = "ann@larks.example";
        var settings = new SettingsData { UserFields = new() { Email = Address } };
        var page = new GamePage(new ToContactDetails(), (ApiHelper.GetSettings(), settings));
        var driver = new ScreenDriver(page);

        driver.See(Address);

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
        driver.WaitUntil(() => server.RequestedUrls.Exists(EndsSession));

        Assert.Null(preferences.AuthToken);
        // the next manager may want animations
        Assert.False(driver.Screen.ReducesMotion);

        // a late response must not bring the manager's data back
        game.Server.UpdateManager(new() { UserId = 5 });
        Assert.Equal(-1, game.Manager.UserId);

        static bool EndsSession(string url) => url.Contains("/session/logout") && url.Contains("secret");
    }
}
