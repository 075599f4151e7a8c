using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Opens every page of the game. A real server must answer everything that the pages request.</summary>
public sealed class AllPagesTests : ClubTests
{
    /// <summary>Pages that the tests skip, because they need more than a new club, such as a match being played.</summary>
    static readonly Type[] routesThatNeedMore =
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

    /// <summary>A folder in which to save a picture of each page. Null to save none.</summary>
    static readonly string? pictureFolder = Environment.GetEnvironmentVariable("TOUR");

    Route CreateRoute(Type type)
    {
        var constructor = type.GetConstructors().MaxBy(constructor => constructor.GetParameters().Length)!;
        var arguments = constructor
            .GetParameters()
            .Select(parameter =>
            {
                bool isRequiredId = parameter.ParameterType == typeof(int) && !parameter.HasDefaultValue;
                return isRequiredId ? FindIdFor(type) : NavigationTests.CreateArgument(parameter, text: "");
            });
        return (Route)constructor.Invoke([.. arguments]);
    }

    /// <summary>Finds something in the world that the page can show, and returns its ID.</summary>
    int FindIdFor(Type type)
    {
        if (type.Name.Contains("Match"))
            return World.Matches.First(match => match.Has(OwnClub.Id)).Id;
        if (type == typeof(ToGameManualCategory))
            return 2;
        if (type == typeof(ToChat))
            return World.Leagues[OwnClub.LeagueId].ChatBox;
        if (type == typeof(ToRevenge))
            return World.MatchesOf(OwnClub.Id).Find(IsDefeat)?.Id ?? 0;
        if (
            type == typeof(ToTeam)
            || type == typeof(ToChallenge)
            || type == typeof(ToSeries)
            || type == typeof(ToBlitz)
        )
            return World.Clubs.First(club => club.LeagueId == OwnClub.LeagueId && club != OwnClub).Id;
        if (type == typeof(ToPlayerAuction) || type == typeof(ToAuctionPopup))
            return World.Auctions.First().PlayerId;
        if (type.Name.Contains("Player"))
            return OwnClub.PlayerIds[0];
        return OwnClub.Id;

        bool IsDefeat(ClubMatch match) =>
            match.Status == MatchStatus.Ended && match.WinnerId == match.OpponentOf(OwnClub.Id);
    }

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

    /// <summary>These pages count down to the next match, for example, and then have to show what has changed.</summary>
    [Fact]
    public void Page_updates_itself_when_its_countdown_has_ended()
    {
        Route[] pagesWithCountdown = [new ToHome(), new ToLeague(), new ToTraining(), new ToTournaments()];
        UnlockAllPages();

        foreach (var page in pagesWithCountdown)
        {
            Go(page);
            AssertNoCountdownStaysAtZeroDuringMatch(page);
        }
    }

    /// <summary>
    /// Lets a league match begin and end, and fails if a countdown that has ended stays on the open page.
    /// </summary>
    void AssertNoCountdownStaysAtZeroDuringMatch(Route page)
    {
        const int SecondsWithMatch = 460;
        // the countdown may stay at 0 for a moment, because the server's message takes a while to arrive
        const int MaxSecondsOverdue = 3;
        Driver.Press(Stage.Key.Tab); // shows the game that the manager is looking at the page

        int secondsOverdue = 0;
        for (int second = 0; second < SecondsWithMatch; second++)
        {
            AdvanceTime(1);
            secondsOverdue = HasCountdownEnded() ? secondsOverdue + 1 : 0;
            if (secondsOverdue > MaxSecondsOverdue)
                WaitForPush(() => !HasCountdownEnded(), $"{page} is updated");
        }
    }

    bool HasCountdownEnded() =>
        Driver
            .Screen.DescendantsAndSelf()
            .OfType<CountdownTimer>()
            .Any(timer => timer is { IsVisible: true, Text: "0:00:00" });

    [Fact]
    public void Every_page_loads_with_data_from_the_server()
    {
        UnlockAllPages();
        var routes = Routes.Pages.Keys.Except(routesThatNeedMore).ToList();

        var failedRoutes = routes.Where(route => !Loads(route)).ToList();

        Assert.NotEmpty(routes);
        Assert.Empty(failedRoutes);
    }

    /// <summary>Opens a page or popup for a moment, and returns whether it has loaded everything without an error.</summary>
    bool Loads(Type routeType)
    {
        var route = ReadWorld(() => CreateRoute(routeType));
        var openedPopup = Open(route, isPopup: Routes.Pages[routeType].Placement == PagePlacement.Popup);
        Driver.Wait(2.5);
        SavePicture(routeType.Name);
        bool hasLoaded = HasLoaded();
        openedPopup?.RootView.Destroy();
        ReturnToPages();
        return hasLoaded;
    }

    static readonly string[] errorMessages = ["can't be reached", "Something went wrong"];

    bool HasLoaded()
    {
        bool isLoading = Driver.Screen.FindDeep<LoadingAnimation>(animation => animation.IsVisible) != null;
        return !isLoading && !errorMessages.Any(Driver.Shows);
    }

    void SavePicture(string name)
    {
        if (pictureFolder != null)
            Screenshot.Save(Screenshot.Take(Driver.Screen), Path.Combine(pictureFolder, $"{name}.png"));
    }

    /// <summary>Closes everything that covers the pages.</summary>
    void ReturnToPages()
    {
        foreach (var popup in Game.PopupLayer.Children.ToArray())
            popup.Destroy();
        // some pages, such as that for the login, replace the frame with the home page
        if (Game.Frame == null)
            Go(new ToHome());
    }

    /// <summary>Opens a page, and returns its controller if it is a popup.</summary>
    BaseController? Open(Route route, bool isPopup)
    {
        BaseController? popup = null;
        Driver.Screen.RunGuarded(() =>
        {
            if (isPopup)
                popup = Game.OpenPopup(route);
            else
                Game.Go(route);
        });
        return popup;
    }
}
