namespace Vantrel.Game;

/// <summary>Sets a line-up in three steps.</summary>
public sealed partial class LineupController : BaseController<LineupView, ToSetOrder>
{
    const int Eleven = 0, Batting = 1, Bowling = 2;

    SetOrderPageData page = new();

    /// <summary>The match that it is for; -1: none of its own.</summary>
    int matchId;
    string saved = "";

    LineupDraft lineup = new(new());

    MatchOrder First => lineup.First;
    MatchOrder Second => lineup.Second;

    bool IsForAlliance => Given.AllianceMatchDayId > 0;

    protected override void Start()
    {
        matchId = Given.Id;
        View.Shirt = Game.Shirt;
        View.BackButton.Pressed = View.Dismissed = () => Run(Quit);
        View.Steps.Changed += Open;
        View.Next.Pressed = GoOn;
        View.Missing.Pressed = ShowMissing;
        View.Load.Pressed = () => Run(ShowKept);
        Wire(View.Match.Opponent, ShowOpponent, "LINEUP_XI_OPPONENT_CLICKED", onlyNew: true);
        WireEleven();
        WireBatting();
        WireBowling();
        Load(View, IsForAlliance ? ApiHelper.AllianceMatchSetOrder(Given.AllianceMatchDayId) : ApiHelper.MatchSetOrder(Given.Id), Render);
    }

    void Render(SetOrderPageData page)
    {
        this.page = page;
        Player.TellApart(page.Players);
        lineup = new(page);
        Game.Events.LogNewUser("SET_LINEUP_VISITED");
        View.Match.Show(page);
        View.Match.TimeLeft.TimerCompleteCallback = MatchBegins;
        View.CanLoad = page.ShowLoadFromDefaultOptions && !page.MatchType.Equals("cup", StringComparison.OrdinalIgnoreCase);
        View.Eleven.Waiting = page.Players.Count - LineupRules.Eleven;
        View.Batting.Ground.HasExtremes = page.CanChooseSecondaryAggressionValue;
        View.Bowling.Ground.Crest = Game.Manager.ClubLogoUrl;
        lineup.Take(First, Second);
        TeachLineup();
        saved = lineup.Written;
        Show();
        Run(LoadSeason);
    }

    /// <summary>What his players have done this season comes later: the line-up doesn't wait for it.</summary>
    async Task LoadSeason()
    {
        var figures = await Request(ApiHelper.GetPlayerStatsForSetOrder(), quiet: true);
        var ranks = await Request(ApiHelper.GetPlayerLeagueRank(), quiet: true);
        foreach (var player in page.Players)
        {
            if (figures?.PlayerStats.FindLast(one => one.Id == player.Id) is { } season)
                (player.SeasonRuns, player.SeasonAverage, player.SeasonWickets, player.SeasonEconomy) = (season.Runs, season.Avg, season.Wickets, season.Econ);
            if (ranks?.PlayerRanks.FindLast(one => one.Id == player.Id) is { } rank)
                (player.SeasonBattingRank, player.SeasonBowlingRank, player.IsTrained) = (rank.BattingRank, rank.BowlingRank, rank.IsTrained);
        }
        ShowEleven();
    }

    void Show()
    {
        ShowEleven();
        ShowBatting();
        ShowBowling();
        Tell();
    }

    /// <summary>The later steps need eleven players.</summary>
    void Open(int step)
    {
        int free = lineup.FreePlaces;
        if (step == Eleven || free == 0)
        {
            if (step == Batting) ShowBatting();
            if (step == Bowling) ShowBowling();
            Tell();
            Explain(step);
            return;
        }
        Game.Dialogs.ShowToast($"Please add {free} more player(s) to continue.");
        View.Steps.Choose(Eleven);
    }

    void GoOn()
    {
        if (View.Steps.Chosen < Bowling) View.Steps.Choose(View.Steps.Chosen + 1);
        else if (lineup.Problem == null) AskToSave();
        else ShowMissing();
    }

    /// <summary>Marks the steps where something is missing, and says what the open one lacks.</summary>
    void Tell()
    {
        int free = lineup.FreePlaces, overs = View.Bowling.Ground.Plan.Free.Count(), others = lineup.Orders.Sum(FreeOvers) - overs;
        View.Steps.Tell(Eleven, free);
        View.Steps.Tell(Bowling, overs + others);
        View.Tell(View.Steps.Chosen switch
        {
            Eleven when free > 0 => free == 1 ? "1 place is free" : $"{free} places are free",
            Eleven when !lineup.HasCaptain => "Select a Captain!",
            Eleven when !lineup.HasKeeper => "Select a Wicket Keeper!",
            Bowling when overs + others > 0 => overs + others == 1 ? "1 over is free" : $"{overs + others} overs are free",
            _ => "",
        });

        static int FreeOvers(MatchOrder order) => LineupRules.Overs - order.BowlingPositions.Count;
    }

    void ShowMissing()
    {
        Game.Events.LogNewUser("LINEUP_SAVE_FAILED");
        if (lineup.Problem is not { } problem) return;
        bool elevenPlay = lineup.FreePlaces == 0, led = lineup is { HasCaptain: true, HasKeeper: true };
        var check = Show(new LineupCheckView(
            problem,
            [("Eleven players", elevenPlay), ("Captain and keeper", led), ("Batting order", elevenPlay), ("A bowler for every over", lineup.Orders.All(HasAllOvers))],
            !elevenPlay ? "Choose a player" : !led ? "Choose who leads" : "Choose bowlers"));
        check.Mend.Pressed = () =>
        {
            check.Leave();
            View.Steps.Choose(elevenPlay && led ? Bowling : Eleven);
            if (elevenPlay && led) ShowBowling(first: HasAllOvers(First));
        };

        static bool HasAllOvers(MatchOrder order) => order.BowlingPositions.Count == LineupRules.Overs;
    }

    void ShowOpponent()
    {
        var view = Show(new OpponentSideView());
        view.Photo.Shirt = Jersey.KitOf(int.TryParse(page.OpponentJerseyType, out int shirt) ? shirt : 0);
        view.Show(page.OpponentTeamName, page.OpponentLogoUrl, page.OpponentMatchPowerplayString, page.OpponentBattingOrderData, page.OpponentBowlingOrderData);
        view.Photo.Strength.ShowClubs(Game.Manager.ClubLogoUrl, page.OpponentLogoUrl);
        view.Photo.Strength.Show(Strength(lineup.Side), Strength(page.OpponentBattingOrderData));
        view.ShowOrder(View.Steps.Chosen == Batting ? 1 : 0);
    }

    /// <param name="inForm">As form and fitness leave their stars.</param>
    static (float Batting, float Bowling) Strength(IEnumerable<Player?> side, bool inForm = false) =>
        (side.Sum(player => player?.StarsFor(Craft.Batting, inForm) ?? 0), side.Sum(player => player?.StarsFor(Craft.Bowling, inForm) ?? 0));

    async Task Quit()
    {
        Game.Events.LogNewUser("LINEUP_CANCEL_CLICKED");
        const string Question = "You will lose your changes if you leave without saving. Are you sure?";
        bool isSaved = !View.Part.HasContents || saved == lineup.Written;
        if (isSaved || await Game.Dialogs.Confirms("Quit Lineup?", Question, no: "Cancel", loses: true)) Close();
    }
}
