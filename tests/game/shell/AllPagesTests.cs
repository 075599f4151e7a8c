using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Opens every page of the game. A real server must answer everything that the pages request.</summary>
public sealed class AllPagesTests : ClubTests
{
    /// <summary>Pages that the tests skip, because they need more than a new club.</summary>
    static readonly Type[] special =
    [
        typeof(ToMatchScene),
        typeof(ToLiveMatch),
        typeof(ToReplay),
        typeof(ToLanding),
        typeof(ToSignup),
        typeof(ToFrame),
        typeof(ToLendPlayer),
        typeof(ToOpponentSide),
    ];

    static readonly string? pictureFolder = Environment.GetEnvironmentVariable("TOUR");

    Route CreateRoute(Type type)
    {
        var constructor = type.GetConstructors().MaxBy(constructor => constructor.GetParameters().Length)!;
        return (Route)
            constructor.Invoke([
                .. constructor
                    .GetParameters()
                    .Select(parameter =>
                        parameter is { HasDefaultValue: false, ParameterType: var kind } && kind == typeof(int)
                            ? IdFor(type)
                            : NavigationTests.Argument(parameter, text: "")
                    ),
            ]);
    }

    int IdFor(Type type) =>
        type.Name.Contains("Match") ? World.Matches.First(match => match.Has(Manager.ClubId)).Id
        : type == typeof(ToGameManualCategory) ? 2
        : type == typeof(ToChat) ? World.Leagues[OwnClub.LeagueId].ChatBox
        : type == typeof(ToRevenge)
            ? World
                .MatchesOf(Manager.ClubId)
                .Find(match => match.Status == MatchStatus.Ended && match.WinnerId == match.OpponentOf(Manager.ClubId))
                ?.Id
                ?? 0
        : type == typeof(ToTeam) || type == typeof(ToChallenge) || type == typeof(ToSeries) || type == typeof(ToBlitz)
            ? World.Clubs.First(club => club.LeagueId == OwnClub.LeagueId && club.Id != Manager.ClubId).Id
        : type == typeof(ToPlayerAuction) || type == typeof(ToAuctionPopup) ? World.Auctions.First().PlayerId
        : type.Name.Contains("Player") ? OwnClub.PlayerIds[0]
        : Manager.ClubId;

    /// <summary>
    /// Joins a league, lets some time pass, and raises the manager to a level that unlocks all pages.
    /// </summary>
    void UnlockAllPages()
    {
        JoinLeague();
        AdvanceWorld(TimeSpan.FromMinutes(40));
        lock (World.Gate)
        {
            Manager.Reputation = Reputations.PointsOf(18);
            foreach (var popup in World.PopupQueue.ToList())
                World.PopupQueue.Remove(popup);
        }
        Go(new ToHome());
        Driver.Wait(3);
    }

    [Fact]
    public void Page_updates_itself_when_its_countdown_has_ended()
    {
        const int Round = 460;
        UnlockAllPages();
        foreach (var route in new Route[] { new ToHome(), new ToLeague(), new ToTraining(), new ToTournaments() })
        {
            Go(route);
            Driver.Press(Stage.Key.Tab);
            for (int seconds = 0, secondsOverdue = 0; seconds < Round; seconds++)
            {
                AdvanceTime(1);
                secondsOverdue = HasTimerEnded() ? secondsOverdue + 1 : 0;
                // the countdown may stay at 0 for a moment, because the server's message takes a while to arrive
                if (secondsOverdue > 3)
                    WaitForPush(() => !HasTimerEnded(), $"{route} goes on");
            }
        }

        bool HasTimerEnded() =>
            Driver
                .Screen.DescendantsAndSelf()
                .OfType<CountdownTimer>()
                .Any(timer => timer is { IsVisible: true, Text: "0:00:00" });
    }

    [Fact]
    public void Every_page_loads_with_data_from_the_server()
    {
        UnlockAllPages();
        var faults = new List<string>();
        foreach (var (type, page) in Routes.Pages.Where(page => !special.Contains(page.Key)))
        {
            Route route;
            lock (World.Gate)
                route = CreateRoute(type);
            bool isPopup = page.Placement == PagePlacement.Popup;
            BaseController? openedPopup = null;
            Driver.Screen.RunGuarded(() =>
            {
                if (isPopup)
                    openedPopup = Game.OpenPopup(route);
                else
                    Game.Go(route);
            });
            Driver.Wait(2.5);
            if (pictureFolder != null)
                Screenshot.Save(Screenshot.Take(Driver.Screen), Path.Combine(pictureFolder, $"{type.Name}.png"));
            bool isLoading = Driver.Screen.FindDeep<LoadingAnimation>(mark => mark.IsVisible) != null;
            if (isLoading || Driver.Shows("can't be reached") || Driver.Shows("Something went wrong"))
                faults.Add(type.Name);
            openedPopup?.RootView.Destroy();
            foreach (var popup in Game.PopupLayer.Children.ToArray())
                popup.Destroy();
            if (Game.Frame == null)
                Go(new ToHome());
        }
        Assert.Empty(faults);
    }
}
