/*
 * Starts games against a local server that gives a prepared answer to the landing request, and
 * checks what the game makes of it: which page opens, whether it stops or asks again, and which
 * preferences it accepts. Begin stores a token and opens the landing page; each test then waits
 * for the outcome.
 */
using System.Text;
using Vantrel.Stage.Tests;

namespace Vantrel.Game.Tests;

public class LandingPageTests
{
    /// <summary>
    /// Unreadable dashboard data and the status RECLAIM_LEAGUE still lead to the dashboard.
    /// Otherwise the last part of prefab_path names the page: "TeamNew/TeamPage" opens TeamPage.
    /// </summary>
    [Theory]
    [InlineData("""{"status":"SUCCESS"}""", "NewDashboardPage")]
    [InlineData("""{"status":"SUCCESS","dashboard_data_json_format":"nonsense"}""", "NewDashboardPage")]
    [InlineData("""{"status":"SUCCESS","prefab_path":"TeamNew/TeamPage","load_in_page_layout":true,"bundle_data":{"int_vals":[{"key":"id","value":9}]}}""", "TeamPage")]
    [InlineData("""{"status":"SUCCESS","prefab_path":"Onboarding/SlotSignupPage"}""", "SlotSignupPage")]
    [InlineData("""{"status":"RECLAIM_LEAGUE"}""", "NewDashboardPage")]
    public void The_server_says_where_the_game_begins(string answer, string page)
    {
        using var server = Answering(answer);
        var game = Begin(server, out var play);
        // A page may open inside the page layout or stand alone as the active panel, so the layout
        // is asked first and the panel second.
        play.Until(() => (game.getCurrentPageLayoutController()?.active_content_panel_instance ?? game.active_panel_instance)?.Template == page);
    }

    [Fact]
    public void A_game_that_is_too_old_says_so_and_stays_there()
    {
        using var server = Answering("""{"status":"UPDATE_REQUIRED"}""");
        Begin(server, out var play);
        play.See("Update needed");
        // Escape must not close the notice, so the test looks for it again after half a second.
        play.Press(Key.Escape);
        play.Wait(.5);
        play.See("Update needed");
    }

    [Fact]
    public void A_server_that_stumbles_is_asked_again()
    {
        string answer = """{"status":"ERROR","message":"I have stumbled."}""";
        // The handler reads the variable answer at each request. Assigning a new text below
        // therefore changes the next response without a new server.
        using var server = new LocalServer(async (_, _, response) => await response.OutputStream.WriteAsync(Encoding.UTF8.GetBytes(answer)));
        var game = Begin(server, out var play);
        play.See("I have stumbled.");
        answer = """{"status":"SUCCESS"}""";
        play.Tap("Try again");
        play.Until(() => game.getCurrentPageLayoutController() != null);
    }

    [Fact]
    public void The_server_sets_what_is_its_own_and_leaves_the_token_alone()
    {
        using var server = Answering("""
            {"status":"SUCCESS","settings":[{"key":"auth_token","value":"stolen"},{"key":"vpl_cta_button_text","value":"GO"}],
             "override_player_prefs":{"int_vals":[{"key":"quest_step","value":3},{"key":"click_sound_enabled","value":0}],"string_vals":[{"key":"auth_token","value":"stolen"}]}}
            """);
        var game = Begin(server, out var play);
        play.Until(() => game.preferences.getInt("quest_step") == 3);
        // The server sends "stolen" both as a setting and as a preference, yet the token from
        // Begin remains. The click sound also stays on although the server sends 0, while the
        // button text is accepted.
        Assert.Equal(("mine", "GO", true), (game.preferences.getString("auth_token"), game.preferences.getString("vpl_cta_button_text"), game.click_sound_enabled));
    }

    /// <summary>
    /// Only the landing request gets the text. Other requests get an empty body.
    /// </summary>
    static LocalServer Answering(string text) => new(async (request, _, response) =>
    {
        if (request.RawUrl!.Contains("/site/index")) await response.OutputStream.WriteAsync(Encoding.UTF8.GetBytes(text));
    });

    /// <summary>
    /// The token is stored before the landing page opens, so it is already there when the answer
    /// arrives. The caller owns the server and must keep it running until its checks are done.
    /// </summary>
    static GameManager Begin(LocalServer server, out Play play)
    {
        var game = Games.New(server.Address.TrimEnd('/'));
        play = new(game);
        game.rememberManager("mine");
        play.Screen.Guarded(() => game.gotoLandingPage());
        return game;
    }
}
