/*
 * Logs events in a game whose server can't be reached, then starts a second game on the same
 * preferences with a working server. The entry pending_events_to_log carries the waiting events
 * from one game to the other, and the server's list of requests shows what arrived and in which
 * order.
 */
using System.Web;
using Vantrel.Core;
using Vantrel.Stage.Tests;

namespace Vantrel.Game.Tests;

public class EventLogTests
{
    [Fact]
    public void What_happens_while_the_server_is_gone_is_told_later_once_and_in_order()
    {
        var preferences = new MemoryPreferences();
        var offline = Games.New(preferences: preferences);
        var play = new Play(offline);
        offline.logEventOnServer("FIRST");
        offline.logEventOnServer("ERROR_TOAST: Too dear, manager");
        // The second game can only deliver what has been stored, so it must not start before the
        // later event is in the preferences.
        play.Until(() => preferences.getString("pending_events_to_log").Contains("dear"));

        using var server = new LocalServer((_, _, _) => Task.CompletedTask);
        var game = Games.New(server.Address.TrimEnd('/'), preferences);
        game.rememberManager("secret");
        play = new Play(game);
        game.logEventOnServer("THIRD");
        play.Until(() => preferences.getString("pending_events_to_log") == "");
        game.logEventOnServer("FOURTH");
        play.Until(() => server.Asked.Count == 4);
        // The query is cut out from the question mark on and decoded, so the event with a colon, a
        // comma and spaces can be compared as plain text.
        Assert.Equal(["FIRST", "ERROR_TOAST: Too dear, manager", "THIRD", "FOURTH"],
            server.Asked.Select(url => HttpUtility.ParseQueryString(url[url.IndexOf('?')..])["event_type"]));
        Assert.DoesNotContain(server.Asked, url => url.Contains("secret"));
    }
}
