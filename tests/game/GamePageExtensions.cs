using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Extension methods for pages with canned responses.</summary>
static class GamePageExtensions
{
    /// <summary>Makes the page request its data again, as after any news about the manager.</summary>
    public static void AnnounceChange(this GamePage page) =>
        page.Game.Server.Receive(Rooms.OfManager(page.Game.Manager.UserId), new());
}
