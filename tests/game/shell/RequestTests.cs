/*
 * Checks what becomes of a request that a page sends: what the caller gets, what the manager is
 * told, and whether the button can be used again. A small controller asks for the checklist when
 * its button is pressed. The server holds that reply back until the test completes the shared
 * answer, so a test can inspect, hide or destroy the page while the request is under way. The
 * constructor opens the page, adds it to the game and then starts it, which connects the button.
 */
using System.Text;
using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Stage.Tests;

namespace Vantrel.Game.Tests;

public sealed class RequestTests : IDisposable
{
    sealed class AskingView : View
    {
        public readonly Button Ask = new("Ask");
        /// <summary>
        /// Begins inactive, so that finding it active proves that the request has switched it on.
        /// </summary>
        public readonly Node Loader = new() { Active = false };

        protected override Node Build() => new Column { Children = [Ask, Loader] };
    }

    sealed class Asking : BaseController<AskingView>
    {
        /// <summary>
        /// Gets an entry whenever a request returns to the page, so its count tells when one has
        /// finished. An entry is null if there was no response or no message in it.
        /// </summary>
        public readonly List<string?> Answers = [];

        public AskingView View => view;

        protected override void start() => view.Ask.Pressed = () => run(async () =>
        {
            // The request leaves after the next frame at the earliest, so tests wait for Asked to
            // change instead of relying on the press.
            await nextFrame();
            Answers.Add((await request<_ResponseDataModel>(ApiHelper.getCheckListItems(), loader: view.Loader))?.message);
        });
    }

    /// <summary>
    /// Can be completed only once per test. A later request then gets the same text without
    /// waiting.
    /// </summary>
    readonly TaskCompletionSource<string> answer = new();
    readonly LocalServer server;
    readonly GameManager game;
    readonly Play play;
    readonly Asking page;

    public RequestTests()
    {
        server = new(async (request, _, response) =>
        {
            // Other requests aren't held back, so the game can go on while the checklist waits.
            if (!request.RawUrl!.Contains("getChecklistItems")) return;
            string text = await answer.Task;
            if (text == "") response.StatusCode = 500;
            await response.OutputStream.WriteAsync(Encoding.UTF8.GetBytes(text));
        });
        game = Games.New(server.Address.TrimEnd('/'));
        play = new(game);
        page = new();
        page.Open(game, null);
        game.parent_panel.Add(page.Page);
        page.Start();
    }

    /// <summary>
    /// Counts in a copy, because requests can arrive while a test polls, and leaves out whatever
    /// else the game asks for.
    /// </summary>
    int Asked => server.Asked.ToArray().Count(url => url.Contains("getChecklistItems"));

    /// <summary>
    /// Each case has the reply, the message that the caller gets, and the words on the screen. Only
    /// SUCCESS hands its message to the caller. Errors, unreadable replies and the special statuses
    /// give null, and the manager is told instead.
    /// </summary>
    [Theory]
    [InlineData("""{"status":"SUCCESS","message":"Here you are"}""", "Here you are", "")]
    [InlineData("""{"status":"ERROR","message":"You have no team"}""", null, "You have no team")]
    [InlineData("""{"status":"ERROR","errors":["No team"]}""", null, "No team")]
    [InlineData("nonsense", null, "Something went wrong")]
    [InlineData("", null, "Something went wrong")]
    [InlineData("""{"status":"MANAGER_LEVEL_UP","current_user_data":{"user_id":4,"manager_level":3}}""", null, "Levelup")]
    [InlineData("""{"status":"SITE_UNDER_MAINTENANCE","message":"Back at noon"}""", null, "Back at noon")]
    public void Whatever_comes_the_button_is_free_again_and_the_manager_knows(string text, string? given, string told)
    {
        play.Tap("Ask");
        play.Until(() => Asked == 1);
        Assert.True(page.View.Ask.Locked && page.View.Loader.Active);
        // A tap on the locked button must do nothing, which the count at the end confirms.
        play.Tap(page.View.Ask);
        answer.SetResult(text);
        play.Until(() => page.Answers.Count == 1);

        Assert.Equal(given, page.Answers[0]);
        if (told != "") play.See(told);
        Assert.False(page.View.Ask.Locked || page.View.Loader.Active);
        Assert.Equal(1, Asked);
    }

    [Fact]
    public void A_hidden_page_finishes_what_it_asked_and_asks_nothing_new()
    {
        play.Tap("Ask");
        play.Until(() => Asked == 1);
        page.Page.Active = false;
        answer.SetResult("""{"status":"SUCCESS","message":"late"}""");
        play.Until(() => page.Answers.Count == 1);

        // This press is delayed, not lost: no request leaves while the page is hidden, and the
        // second answer arrives once it is active again.
        page.View.Ask.Press();
        play.Wait(.3);
        Assert.Equal(1, Asked);
        page.Page.Active = true;
        play.Until(() => page.Answers.Count == 2);
    }

    [Fact]
    public void An_answer_for_a_page_that_is_gone_is_dropped()
    {
        play.Tap("Ask");
        play.Until(() => Asked == 1);
        page.Page.Destroy();
        answer.SetResult("""{"status":"ERROR","message":"You have no team"}""");
        // Gives the message time to appear, since its absence can't be waited for.
        play.Wait(.5);
        Assert.False(play.Says("You have no team"));
    }

    [Fact]
    public void A_server_that_is_gone_is_told_once_however_many_asked()
    {
        // Dispose runs again after the test, so the server has to accept a second call.
        server.Dispose();
        // Each pass waits for its own failure, so all three have happened before the single tap on
        // Retry. That tap must remove the only notice.
        for (int asked = 1; asked < 4; asked++)
        {
            page.View.Ask.Press();
            play.Until(() => page.Answers.Count == asked);
        }
        play.Tap("Retry");
        play.DontSee("No connection");
        Assert.False(page.View.Ask.Locked);
    }

    [Fact]
    public void A_manager_who_was_thrown_out_is_forgotten()
    {
        // Both traces of a signed-in manager are set first, so that their absence at the end is
        // due to the answer.
        game.preferences.setString("auth_token", "secret");
        game.current_user_data = new() { user_id = 4 };
        play.Tap("Ask");
        answer.SetResult("""{"status":"STATUS_DEACTIVATED","message":"This account is closed"}""");
        play.See("This account is closed");
        Assert.Equal("LoginPage", game.active_panel_instance!.Template);
        Assert.Null(game.current_user_data);
        Assert.False(game.preferences.hasKey("auth_token"));
    }

    public void Dispose() => server.Dispose();
}
