/*
 * Drives the settings screens through a ScreenDriver, in two ways. Tests of what a page shows
 * build a GamePage with canned answers to the requests it makes. Tests of logging out run a
 * GameManager against a local HTTP server instead, because they look at the requests that arrive
 * and at the saved preferences. The small factory methods prepare the page or game up to the point
 * where a test begins, and most tests then tap, wait for a text and compare.
 */
using System.Runtime.CompilerServices;
using Vantrel.Core;
using Vantrel.Stage.Tests;

namespace Vantrel.Game.Tests;

/// <summary>Tests the settings, the announcements beside them, and the form for contact details.</summary>
public sealed class SettingsTests
{
    /// <summary>
    /// Opens the settings on the tab for updates. The settings and the updates have fixed answers
    /// here, and callers append those for the announcements and whatever these lead to.
    /// </summary>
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
        // The link stands on a line of its own below the text. Its last part, 17, is the player
        // whose profile is answered below.
        var announcement = new Announcement { Content = $"What a catch!\n{Website}/player/show/17" };
        var page = CreateAnnouncementsPage(
            (ApiHelper.GetAnnouncementList(0), new AnnouncementPageData { Announcements = [announcement] }),
            (ApiHelper.GetPlayerProfile(17, fromAuction: false), CreateError("This is player 17."))
        );
        // The link starts with this same address, and the preference is set before the driver gets
        // the page.
        page.Game.Preferences.SetString("website", Website);
        var driver = new ScreenDriver(page);

        driver.Tap("Read more");

        driver.See("This is player 17.");
    }

    /// <summary>An error message, by which a test can recognise a page without filling it.</summary>
    static PlayerProfileData CreateError(string message) => new() { Status = ResponseStatus.Error, Message = message };

    /// <summary>A new announcement moves the others down, so that the second page begins with one already shown.</summary>
    [Fact]
    public void Loading_more_announcements_repeats_none_when_a_new_one_has_arrived()
    {
        var driver = OpenAnnouncements(firstPage: ["Third", "Second"], secondPage: ["Second", "First"]);
        // The first page must be there before more is asked for.
        driver.See("Second");

        driver.Tap("More");
        // "First" is only on the second page, so both pages have arrived once it shows, and
        // counting makes sense.
        driver.See("First");

        var texts = driver.Screen.DescendantsAndSelf().OfType<Paragraph>().Select(line => line.Text);
        // The server sent "Third", "Second" and then "Second", "First". The text in both pages
        // must be on the screen exactly once.
        Assert.Single(texts, "Second");
    }

    /// <summary>Opens the announcements, of which the server sends a second page when the manager asks for more.</summary>
    static ScreenDriver OpenAnnouncements(string[] firstPage, string[] secondPage, [CallerMemberName] string test = "")
    {
        // The answers are handed out in order, whatever the request asks for. A third request
        // would fail, as the queue is then empty.
        var responses = new Queue<AnnouncementPageData>([
            CreateAnnouncements(firstPage),
            CreateAnnouncements(secondPage),
        ]);
        // Peek marks the first page without taking it out of the queue. Only this page announces
        // that there are more.
        responses.Peek().HasMoreAnnouncements = true;
        var page = CreateAnnouncementsPage(
            new CannedAnswer(ApiHelper.GetAnnouncementList(0).Path, _ => responses.Dequeue())
        );
        return new(page, test);
    }

    static AnnouncementPageData CreateAnnouncements(params string[] texts) =>
        new() { Announcements = [.. texts.Select(text => new Announcement { Content = text })] };

    /// <summary>Text that the manager types goes into the field that has the focus.</summary>
    [Theory]
    [InlineData(ResponseStatus.EmailRefused, "", "12")]
    [InlineData(ResponseStatus.PhoneNumberRefused, "12", "")]
    public void Refused_contact_detail_gets_the_focus_to_be_corrected(string refusal, string number, string email)
    {
        // The server has refused one of the two fields by now, and the "12" typed next shows which
        // one has the focus: after EmailRefused it lands in the e-mail field, and the number stays
        // empty.
        var driver = SendContactDetails(refusal);

        driver.Type("12");

        var form = driver.Screen.FindDeep<ContactView>()!;
        Assert.Equal(number, form.Number.Text);
        Assert.Equal(email, form.Email.Text);
    }

    /// <summary>Sends the empty form for contact details to a server that refuses it.</summary>
    static ScreenDriver SendContactDetails(string refusal, [CallerMemberName] string test = "")
    {
        var page = new GamePage(
            new ToContactDetails(),
            (ApiHelper.GetSettings(), new SettingsData()),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()),
            (
                ApiHelper.StoreUserContactDetails(0, "", "", ""),
                new ApiResponse { Status = refusal, Message = "Not like that" }
            )
        );
        var driver = new ScreenDriver(page, test);
        driver.Tap("Code"); // moves the focus away from both fields
        driver.Tap("Send");
        // Waits for the refusal, since the focus moves only in response to it.
        driver.See("Not like that");
        return driver;
    }

    /// <summary>The server on the manager's own machine has no support, and no contact details in the settings.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Privacy_settings_only_mention_support_if_somebody_runs_the_server(bool hasOperator)
    {
        // Null stands for a server without an operator, which is the case that must hide the
        // support option.
        var settings = new SettingsData { ContactDetails = hasOperator ? new() : null };
        var driver = new ScreenDriver(new GamePage(new ToSettings(), (ApiHelper.GetSettings(), settings)));

        // "Hide my picture" appears in both cases. Waiting for it proves that the privacy settings
        // are open, so that a missing support option isn't just a page that hasn't loaded.
        driver.Tap("Privacy", until: "Hide my picture");

        Assert.Equal(hasOperator, driver.Shows("Share device info with support"));
    }

    /// <summary>This manager hasn't saved any contact details yet, and doesn't have to.</summary>
    [Fact]
    public void New_contact_form_suggests_the_login_email_address_and_can_be_skipped()
    {
        const string Address = "ann@larks.example";
        // The address comes with the user's fields, not with saved contact details.
        var settings = new SettingsData { UserFields = new() { Email = Address } };
        var page = new GamePage(new ToContactDetails(), (ApiHelper.GetSettings(), settings));
        var driver = new ScreenDriver(page);

        driver.See(Address);

        Assert.True(page.Game.FindDeep<ContactView>()!.SkipButton.Active);
    }

    [Fact]
    public void Logging_out_deletes_the_token_and_ends_the_servers_session()
    {
        using var server = CreateServer();
        var game = OpenSettings(server, out var driver);

        LogOut(driver);

        // The request arrives on its own time, so the test waits for it rather than checking once.
        driver.WaitUntil(() => server.RequestedUrls.Exists(EndsSession));
        Assert.Null(game.Preferences.AuthToken);

        // The URL must contain the token too, as it names the session to end, even though the game
        // forgets the token.
        static bool EndsSession(string url) => url.Contains("/session/logout") && url.Contains(Token);
    }

    [Fact]
    public void Next_manager_sees_animations_although_the_last_one_had_switched_them_off()
    {
        using var server = CreateServer();
        var game = OpenSettings(server, out var driver);
        game.Display.HasAnimations = false;

        LogOut(driver);

        // The missing token is the sign that logging out has gone through. Checking earlier could
        // still find the last manager's display settings.
        driver.WaitUntil(() => game.Preferences.AuthToken == null);
        Assert.False(driver.Screen.ReducesMotion);
    }

    [Fact]
    public void Response_that_arrives_after_logging_out_does_not_bring_the_managers_data_back()
    {
        using var server = CreateServer();
        var game = OpenSettings(server, out var driver);
        LogOut(driver);
        driver.WaitUntil(() => game.Preferences.AuthToken == null);

        // Plays the part of a late response by handing over a manager's data directly, after the
        // token is gone.
        game.Server.UpdateManager(new() { UserId = 5 });

        Assert.True(game.Manager.IsGuest);
    }

    /// <summary>
    /// Saved in the preferences when the game starts, and looked for in the logout request.
    /// </summary>
    const string Token = "secret";

    /// <summary>Creates a server that accepts everything, and lets the manager log out.</summary>
    static TestHttpServer CreateServer() =>
        new(
            async (_, _, response) =>
                await response.OutputStream.WriteAsync("""{"status":"SUCCESS","is_logout_allowed":true}"""u8.ToArray())
        );

    /// <summary>
    /// Starts a game that has a token already, as if the manager had logged in earlier, and goes
    /// straight to the settings. The caller owns the server and disposes of it.
    /// </summary>
    static GameManager OpenSettings(TestHttpServer server, out ScreenDriver driver)
    {
        var game = TestGames.Create(server.Address.TrimEnd('/'), new MemoryPreferences { AuthToken = Token });
        driver = new(game);
        driver.Screen.RunGuarded(() => game.Go(new ToSettings()));
        return game;
    }

    /// <summary>
    /// Confirms the question that follows, but doesn't wait for the result. Callers wait for the
    /// request or for the token to disappear.
    /// </summary>
    static void LogOut(ScreenDriver driver)
    {
        driver.Tap("Log out");
        driver.Tap("Yes");
    }
}
