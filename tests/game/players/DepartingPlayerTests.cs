using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests pages with a list of players, while one of the players leaves the club.</summary>
public sealed class DepartingPlayerTests : ClubTests
{
    static readonly Route[] pagesWithPlayers =
    [
        new ToTraining(),
        new ToPersonalCoach(),
        new ToEliteAcademy(),
        new ToTeam(),
        new ToLineup(),
        new ToFiveOverLineup(),
    ];

    /// <summary>
    /// Opens all pages to the manager, and gives the club enough players to lose one on each. All get different last
    /// names, because some pages only show those.
    /// </summary>
    void PrepareClub()
    {
        JoinLeague();
        UnlockFeature(Feature.EliteAcademy);
        ChangeWorld(() =>
        {
            // no news may cover the pages
            foreach (var popup in World.PopupQueue.ToList())
                World.PopupQueue.Remove(popup);
            while (OwnClub.PlayerIds.Count < 20)
                World.Squads.AddYouth(World.Clubs.Edit(OwnClub), stars: 1, days: 18 * Player.DaysAYear);
            foreach (var (number, player) in World.PlayersOf(OwnClub).Index())
                World.Cricketers.Edit(player).Name = $"Bob Ray{(char)('a' + number)}";
        });
    }

    [Fact]
    public void Player_who_leaves_the_club_disappears_from_open_pages()
    {
        PrepareClub();

        foreach (var page in pagesWithPlayers)
        {
            OpenPlayersOn(page);
            string player = WaitForPlayer();

            RemoveFromClub(player);

            WaitForPush(() => !Driver.Shows(player), $"{page} shows that {player} has gone");
        }
    }

    /// <summary>Managers can choose an older look, in which some pages are built differently.</summary>
    [Fact]
    public void Player_who_leaves_the_club_disappears_from_the_classic_academy()
    {
        PrepareClub();
        ChooseClassicLook();
        Go(new ToEliteAcademy());
        string player = WaitForPlayer();

        RemoveFromClub(player);

        WaitForPush(() => !Driver.Shows(player));
    }

    void OpenPlayersOn(Route page)
    {
        Go(page);
        if (page is ToTeam)
            Driver.Tap("Squad");
    }

    void ChooseClassicLook()
    {
        Game.Display.IsClassic = true;
        Game.RecreateFrame(new ToHome());
    }

    Dictionary<string, Cricketer> PlayersByLastName =>
        World.PlayersOf(OwnClub).ToDictionary(player => Player.GetLastName(player.Name));

    /// <summary>Waits until the page shows players of the club, and returns the last name of the first one.</summary>
    string WaitForPlayer()
    {
        var names = PlayersByLastName.Keys;
        Driver.WaitUntil(() => Driver.FindFirst(names) != null, "The page shows a player");
        return Driver.FindFirst(names)!;
    }

    void RemoveFromClub(string lastName) =>
        ChangeWorld(() => World.Squads.DeletePlayer(World.Clubs.Edit(OwnClub), PlayersByLastName[lastName]));
}
