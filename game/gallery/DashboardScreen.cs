/*
 * Shows the home page with sample data and leads on to other pages of the gallery. Build fills the
 * header and the dashboard, then gives their buttons a page name to open. Tasks are the exception:
 * collecting one is played on the spot.
 */
namespace Vantrel.Game;

/// <summary>Home, as a manager finds it.</summary>
public sealed class DashboardScreen : KeyScreen
{
    readonly HomeHeader header = new() { ClubName = "Harbour Hawks", ToNextLevel = "320 to level 25" };
    readonly DashboardView home = new() { Grow = 1 };

    public DashboardData Data { get; init; } = SampleDashboard.Busy;

    /// <summary>A reward waits after a league match.</summary>
    public bool HasKit { get; init; }

    protected override Node Build()
    {
        (header.Crest.Logo, header.Crest.Level, header.Way.Value) = (Data.team.user.club_logo_url, 24, .68f);
        header.Money.Show(2_450_000);
        header.Glintcoins.Show(320);
        header.Reputation.Show(1840);
        home.Show(Data, manager_level: 24);
        home.LeaguePlace.MatchVictoryKit.Active = HasKit;

        home.MatchInfo.SetLineup.Pressed = () => Open("player-profile");
        home.DailyGoals.PlayNow.Pressed = home.DailyGoals.Pressed = () => Open("ladder");
        home.MatchInfo.Pressed = home.LeaguePlace.Pressed = () => Open("league");
        home.Auction.Pressed = () => Open("auction");
        // Only rows that exist by now get a handler, so this stays after home.Show. Each handler
        // ticks its own row and sends that task's credits to the header.
        foreach (var row in home.MyTasks.Rows) row.Collect.Pressed = () =>
        {
            row.Tick();
            RewardFlight.Collect(row.Collect, header.Glintcoins, Currency.Glintcoins, row.Task.credits);
        };
        return new() { Children = [new Backdrop(), new Column { Children = [header, home, Places(chosen: 0)] }] };
    }
}
