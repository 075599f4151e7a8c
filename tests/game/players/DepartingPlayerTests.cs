using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests pages with a list of players, while one of the players leaves the club.</summary>
public sealed class DepartingPlayerTests : ClubTests
{
    static readonly Route[] pages =
    [
        new ToTraining(),
        new ToPersonalCoach(),
        new ToEliteAcademy(),
        new ToTeam(),
        new ToLineup(),
        new ToFiveOverLineup(),
    ];

    [Fact]
    public void Player_who_leaves_the_club_disappears_from_open_pages()
    {
        JoinLeague();
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(16);
            while (OwnClub.PlayerIds.Count < 20)
                World.Squads.AddYouth(World.Clubs.Edit(OwnClub), 1, 18 * Core.Player.DaysAYear);
            foreach (var popup in World.PopupQueue.ToList())
                World.PopupQueue.Remove(popup);
        });
        foreach (var route in pages)
            Leave(route);
        Game.Display.IsClassic = true;
        Game.RecreateFrame(new ToHome());
        Leave(new ToEliteAcademy());

        void Leave(Route route)
        {
            Go(route);
            if (route is ToTeam)
                Driver.Tap("Squad");
            var names = World
                .PlayersOf(OwnClub)
                .GroupBy(player => player.Name.Split(' ')[^1])
                .Where(alike => alike.Count() == 1)
                .ToDictionary(alike => alike.Key, alike => alike.Single());
            string shownName = "";
            Driver.WaitUntil(() => (shownName = Driver.FindFirst(names.Keys) ?? "") != "", $"{route} shows a player");
            ChangeWorld(() => World.Squads.DeletePlayer(World.Clubs.Edit(OwnClub), names[shownName]));
            WaitForPush(() => !Driver.Shows(shownName), $"{route} shows that {shownName} has gone");
        }
    }
}
