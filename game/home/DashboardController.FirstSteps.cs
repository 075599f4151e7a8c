namespace Vantrel.Game;

/// <summary>Leads a new manager from home to his first match, to what it brings, and to a league; then to the gym and the auctions, as they open.</summary>
public sealed partial class DashboardController
{
    const string MatchShown = "ftue_reached_dashboard", QuestsShown = "ftue_reached_quests", LeagueShown = "ftue_reached_league_join",
        GymShown = "ftue_reached_gym", AuctionShown = "ftue_reached_auction";
    const int StepToLeague = 1, StepToMatch = 5, StepToQuests = 7;

    Routine? leading;

    /// <summary>A new manager gets a list of what to do, and a hand that points at the first thing.</summary>
    async Task TellFirstSteps()
    {
        // he has been shown the way to the match then
        Game.Told.Add(MatchShown);
        await Game.Open(new ToFirstSteps(IsIntroduced: true)).Left();
        if (View.Shown) Game.Dialogs.AddHandPointer(View.DailyGoals.PlayNow, Direction.DownLeft);
    }

    /// <summary>One thing after the other, each when the one before has been done.</summary>
    void PointAtNextStep(DashboardData data)
    {
        leading?.Stop();
        // who has come from another machine knows his way
        if (Game.Preferences.GetInt("is_old_user") != 1) return;
        if (Game.Preferences.GetInt("ftue_completed") != 1) leading = Run(() => WhenFree(() => LeadToLeague(data)));
        else if (IsUserNewbie() && Game.Told.Has(MatchShown)) leading = Run(() => WhenFree(LeadToWhatIsOpen));
    }

    /// <summary>News comes first, and would wait for him to press what he is shown.</summary>
    async Task WhenFree(Action lead)
    {
        do await RealSeconds(.2);
        while (!View.Shown || Game.IsOccupied || Game.HasNews);
        lead();
    }

    void LeadToLeague(DashboardData data)
    {
        if (!Game.Told.Has(MatchShown)) PointAt(View.DailyGoals.PlayNow, MatchShown, StepToMatch, "FTUE_DASHBOARD_FIRST_MATCH_ARROW");
        else if (!Game.Told.Has(QuestsShown))
        {
            if (data.ShowQuestIndicator) PointAt(View.MyTasks, QuestsShown, StepToQuests, "FTUE_FIRST_TIME_QUEST");
        }
        else if (!Game.Told.Has(LeagueShown) && data.Team.League == null)
            PointAt(
                View.MatchInfo.JoinLeague, LeagueShown, StepToLeague, "FTUE_DASHBOARD_JOIN_LEAGUE_VESSI",
                "Our ultimate goal is to win the League, let's check it out!");
    }

    void LeadToWhatIsOpen()
    {
        if (View.Upgrades["GYM"].Active && !Game.Told.Has(GymShown))
            PointAt(View.Upgrades["GYM"], GymShown, null, "FTUE_DASHBOARD_GYM", "The gym is open to us now. The fitter our players are, the better they play!");
        else if (View.Auction.OpensAt == null && !Game.Told.Has(AuctionShown))
            PointAt(View.Auction, AuctionShown, null, "FTUE_DASHBOARD_AUCTION", "We may bid in the auctions now. Let's look for a player who makes us stronger!");
    }

    /// <summary>All is dark but what is to be pressed. It happens once.</summary>
    /// <param name="step">As the server counts the first steps, if it does.</param>
    void PointAt(Node element, string shown, int? step, string name, string message = "")
    {
        Game.Told.Add(shown);
        Game.Events.LogNewUser(name + "_SEEN");
        Tutorial.Show(new InPageTutorialStep(message, element)
        {
            NavigateByClickingElementOnPage = true,
            AfterVessiCallback = () =>
            {
                if (step is { } reached) Game.Events.MarkFtueStep(reached);
                Game.Events.LogNewUser(name + "_CLICKED");
            },
        });
    }
}
