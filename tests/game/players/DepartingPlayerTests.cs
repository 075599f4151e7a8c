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

    [Fact]
    public void Player_who_leaves_the_club_disappears_from_open_pages()
    {
        const int SquadSize = 20;
        JoinLeague();
        UnlockFeature(Feature.EliteAcademy);
        ChangeWorld(() =>
        {
            // no news may cover the pages
            foreach (var popup in World.PopupQueue.ToList())
                World.PopupQueue.Remove(popup);
            while (OwnClub.PlayerIds.Count < SquadSize)
                World.Squads.AddYouth(World.Clubs.Edit(OwnClub), stars: 1, days: 18 * Player.DaysAYear);
        });

        foreach (var page in pagesWithPlayers)
            AssertDropsFormerPlayer(page);

        Game.Display.IsClassic = true;
        Game.RecreateFrame(new ToHome());
        AssertDropsFormerPlayer(new ToEliteAcademy());
    }

    /// <summary>Opens a page, and removes the first player whom it shows from the club.</summary>
    void AssertDropsFormerPlayer(Route page)
    {
        Go(page);
        if (page is ToTeam)
            Driver.Tap("Squad");
        // some pages show only last names, so players who share theirs can't be told apart
        var playersByLastName = World
            .PlayersOf(OwnClub)
            .GroupBy(player => player.Name.Split(' ')[^1])
            .Where(namesakes => namesakes.Count() == 1)
            .ToDictionary(namesakes => namesakes.Key, namesakes => namesakes.Single());
        string? shownName = null;
        Driver.WaitUntil(
            () => (shownName = Driver.FindFirst(playersByLastName.Keys)) != null,
            $"{page} shows a player"
        );

        ChangeWorld(() => World.Squads.DeletePlayer(World.Clubs.Edit(OwnClub), playersByLastName[shownName!]));

        WaitForPush(() => !Driver.Shows(shownName!), $"{page} shows that {shownName} has gone");
    }
}
