namespace Vantrel.Game;

/// <summary>
/// Sets a line-up in three steps. It has two orders, one for batting first and one for bowling first; the eleven, their captain
/// and their keeper are the same in both.
/// </summary>
public sealed partial class LineupController : BaseController<LineupView, ToSetOrder>
{
    const int Eleven = 0, Batting = 1, Bowling = 2;

    SetOrderPageData page = new();

    /// <summary>The match that it is for; -1: none of its own.</summary>
    int matchId;
    string saved = "";

    /// <summary>When the side bats first, and so bowls second.</summary>
    MatchOrder First => page.MatchOrder;

    /// <summary>When it bowls first.</summary>
    MatchOrder Second => page.SecondBattingMatchOrder;

    IEnumerable<MatchOrder> Orders => page.CanCurrentUserSetBatSecondLineup ? [First, Second] : [First];

    bool IsForAlliance => Given.AllianceMatchDayId > 0;

    protected override void Start()
    {
        matchId = Given.Id;
        View.Shirt = Game.Shirt;
        View.BackButton.Pressed = View.Dismissed = Quit;
        View.Steps.Changed += Open;
        View.Next.Pressed = GoOn;
        View.Missing.Pressed = ShowMissing;
        View.Load.Pressed = () => Run(ShowKept);
        Wire(View.Match.Opponent, ShowOpponent, "LINEUP_XI_OPPONENT_CLICKED", onlyNew: true);
        WireEleven();
        WireBatting();
        WireBowling();
        Load<SetOrderPageData>(View, IsForAlliance ? ApiHelper.AllianceMatchSetOrder(Given.AllianceMatchDayId) : ApiHelper.MatchSetOrder(Given.Id), Render);
    }

    void Render(SetOrderPageData page)
    {
        this.page = page;
        Game.Events.LogNewUser("SET_LINEUP_VISITED");
        View.Match.Show(page);
        View.Match.TimeLeft.TimerCompleteCallback = MatchBegins;
        View.CanLoad = page.ShowLoadFromDefaultOptions && !page.MatchType.Equals("cup", StringComparison.OrdinalIgnoreCase);
        View.Eleven.Waiting = page.Players.Count - LineupRules.Eleven;
        View.Batting.Ground.HasExtremes = page.CanChooseSecondaryAggressionValue;
        View.Bowling.Ground.Crest = Game.Manager.ClubLogoUrl;
        Take(First, Second);
        TeachLineup();
        saved = Written;
        Show();
        Run(LoadSeason);
    }

    /// <summary>What his players have done this season comes later: the line-up doesn't wait for it.</summary>
    async Task LoadSeason()
    {
        var figures = await Request<PlayerStatsData>(ApiHelper.GetPlayerStatsForSetOrder(), quiet: true);
        var ranks = await Request<PlayerRankData>(ApiHelper.GetPlayerLeagueRank(), quiet: true);
        foreach (var player in page.Players)
        {
            if (figures?.PlayerStats.FindLast(one => one.Id == player.Id) is { } season)
                (player.SeasonRuns, player.SeasonAverage, player.SeasonWickets, player.SeasonEconomy) = (season.Runs, season.Avg, season.Wickets, season.Econ);
            if (ranks?.PlayerRanks.FindLast(one => one.Id == player.Id) is { } rank)
                (player.SeasonBattingRank, player.SeasonBowlingRank, player.IsTrained) = (rank.BattingRank, rank.BowlingRank, rank.IsTrained);
        }
        ShowEleven();
    }

    /// <summary>Puts orders on the page, fitted to the present squad.</summary>
    void Take(MatchOrder first, MatchOrder second)
    {
        (page.MatchOrder, page.SecondBattingMatchOrder) = (first, second);
        LineupRules.Clean(first, page.Players);
        if (second.BattingPositions.Count == 0) second.BattingPositions = [.. first.BattingPositions.Select(place => BattingPosition.Create(place.Position, place.PlayerId))];
        if (second.BowlingPositions.Count == 0) second.BowlingPositions = [.. first.BowlingPositions.Select(over => BowlingPosition.Create(over.OverNumber, over.PlayerId, null))];
        if (second.PowerplayOver < 1) second.PowerplayOver = first.PowerplayOver;
        LineupRules.Merge(second, [.. first.BattingPositions.Select(place => place.PlayerId)], first.WicketKeeperId);
    }

    /// <summary>The orders as text, to see whether the manager has changed them.</summary>
    string Written => First.EncodeToJson() + Second.EncodeToJson();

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
        int free = FreePlaces;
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
        else if (Problem == null) AskToSave();
        else ShowMissing();
    }

    /// <summary>What keeps the line-up from being played; null: nothing.</summary>
    string? Problem
    {
        get
        {
            int[] squad = [.. page.Players.Select(player => player.Id)];
            foreach (var order in Orders)
            {
                var whole = order.Copy();
                (whole.CaptainId, whole.WicketKeeperId) = (First.CaptainId, First.WicketKeeperId);
                if (LineupRules.Problem(whole, squad) is { } problem) return order == Second && problem.Contains("over(s)") ? $"{problem} for bowling first lineup." : problem;
            }
            return null;
        }
    }

    /// <summary>Marks the steps where something is missing, and says what the open one lacks.</summary>
    void Tell()
    {
        int free = FreePlaces, overs = View.Bowling.Ground.Plan.Free.Count(), others = Orders.Sum(FreeOvers) - overs;
        View.Steps.Tell(Eleven, free);
        View.Steps.Tell(Bowling, overs + others);
        View.Tell(View.Steps.Chosen switch
        {
            Eleven when free > 0 => free == 1 ? "1 place is free" : $"{free} places are free",
            Eleven when Role(First.CaptainId) == null => "Select a Captain!",
            Eleven when Role(First.WicketKeeperId) == null => "Select a Wicket Keeper!",
            Bowling when overs + others > 0 => overs + others == 1 ? "1 over is free" : $"{overs + others} overs are free",
            _ => "",
        });

        static int FreeOvers(MatchOrder order) => LineupRules.Overs - order.BowlingPositions.Count;
    }

    void ShowMissing()
    {
        Game.Events.LogNewUser("LINEUP_SAVE_FAILED");
        if (Problem is not { } problem) return;
        bool elevenPlay = FreePlaces == 0, led = Role(First.CaptainId) != null && Role(First.WicketKeeperId) != null;
        var check = Show(new LineupCheckView(
            problem,
            [("Eleven players", elevenPlay), ("Captain and keeper", led), ("Batting order", elevenPlay), ("A bowler for every over", Orders.All(HasAllOvers))],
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
        view.Photo.Strength.Show(Strength(Side), Strength(page.OpponentBattingOrderData));
        view.ShowOrder(View.Steps.Chosen == Batting ? 1 : 0);
    }

    static (float Batting, float Bowling) Strength(IEnumerable<Player?> side) =>
        (side.Sum(player => player?.BattingStars ?? 0), side.Sum(player => player?.BowlingStars ?? 0));

    void Quit()
    {
        Game.Events.LogNewUser("LINEUP_CANCEL_CLICKED");
        if (View.Part.HasContents && saved != Written)
            Game.Dialogs.ShowConfirmationDialog("Quit Lineup?", "You will lose your changes if you leave without saving. Are you sure?", "Yes", "Cancel", Close, null);
        else Close();
    }
}
