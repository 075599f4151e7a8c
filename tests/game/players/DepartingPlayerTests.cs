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

    /// <summary>Gives the manager access to all pages, and enough players to lose one on each.</summary>
    void PrepareSquad() =>
        ChangeWorld(() =>
        {
            // no news may cover the pages
            foreach (var popup in World.PopupQueue.ToList())
                World.PopupQueue.Remove(popup);
            while (OwnClub.PlayerIds.Count < 20)
                World.Squads.AddYouth(World.Clubs.Edit(OwnClub), stars: 1, days: 18 * Player.DaysAYear);
        });

    [Fact]
    public void Player_who_leaves_the_club_disappears_from_open_pages()
    {
        JoinLeague();
        UnlockFeature(Feature.EliteAcademy);
        PrepareSquad();

        foreach (var page in pagesWithPlayers)
            AssertPlayerDisappearsWhenHeLeaves(page);
    }

    /// <summary>Managers can choose an older look in the settings. Some of its pages are built differently.</summary>
    [Fact]
    public void Player_who_leaves_the_club_disappears_from_the_classic_academy()
    {
        JoinLeague();
        UnlockFeature(Feature.EliteAcademy);
        PrepareSquad();
        Game.Display.IsClassic = true;
        Game.RecreateFrame(new ToHome()); // shows the game in the chosen look

        AssertPlayerDisappearsWhenHeLeaves(new ToEliteAcademy());
    }

    /// <summary>
    /// The club's players by last name, because some pages show only that. Omits players who share their last names.
    /// </summary>
    Dictionary<string, Cricketer> PlayersByLastName =>
        World
            .PlayersOf(OwnClub)
            .GroupBy(player => Player.GetLastName(player.Name))
            .Where(namesakes => namesakes.Count() == 1)
            .ToDictionary(namesakes => namesakes.Key, namesakes => namesakes.Single());

    /// <summary>Opens a page, and removes the first player whom it shows from the club.</summary>
    void AssertPlayerDisappearsWhenHeLeaves(Route page)
    {
        Go(page);
        if (page is ToTeam)
            Driver.Tap("Squad");
        var players = PlayersByLastName;
        Driver.WaitUntil(() => Driver.FindFirst(players.Keys) != null, $"{page} shows a player");
        string shownName = Driver.FindFirst(players.Keys)!;

        ChangeWorld(() => World.Squads.DeletePlayer(World.Clubs.Edit(OwnClub), players[shownName]));

        WaitForPush(() => !Driver.Shows(shownName), $"{page} shows that {shownName} has gone");
    }
}
