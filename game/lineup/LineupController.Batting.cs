/*
 * Keeps the batting step in line with two match orders, one for each innings in which the side may
 * bat. The open tab sets batsSecond, which picks the order that BattingOrder returns, and edits on
 * the page go straight into that order. ShowBatting has to follow a change of tab or a copy,
 * because it redraws the step and records the levels that later slider moves are compared with.
 */
namespace Vantrel.Game;

/// <summary>The second step: the batting order, and how aggressively the side bats in each phase.</summary>
public sealed partial class LineupController
{
    bool batsSecond;

    /// <summary>
    /// The aggression levels of the phases: as stored, and as the page showed them at first. The two can differ,
    /// because the page can't show every stored level.
    /// </summary>
    (int[] Stored, int[] Seen) levels = ([], []);

    /// <summary>
    /// A side that bats second bowls first, so the second tab edits BowlFirstOrder.
    /// </summary>
    MatchOrder BattingOrder => batsSecond ? BowlFirstOrder : BatFirstOrder;

    void WireBatting()
    {
        var step = View.Batting;
        step.Innings.Changed += OpenBattingInnings;
        foreach (var row in step.Rows)
            Wire(row, row.ShowDetails, "SET_LINEUP_BATTING_ORDER_PLAYER_ROW_CLICKED");
        step.PlayerMoved = (_, _) => OnBatsmanMoved();
        step.Planner.Powerplay.Changed += OnPowerplayMoved;
        step.Planner.Changed += OnLevelsChanged;
        step.CopyButton.Pressed = () => Run(CopyBatting);
    }

    void OnBatsmanMoved()
    {
        Game.Events.LogForNewManager("SET_LINEUP_BATTING_ORDER_PLAYER_SWITCHED");
        Lineup.SetBattingOrder(BattingOrder, View.Batting.Players);
        UpdateProblems();
    }

    void OnPowerplayMoved(int firstOver)
    {
        Game.Events.LogForNewManager("SET_LINEUP_BATTING_ORDER_POWERPLAY_PANEL_OVERS_CHANGED");
        BattingOrder.PowerplayOver = firstOver;
    }

    void OnLevelsChanged()
    {
        Game.Events.LogForNewManager("SET_LINEUP_BATTING_ORDER_AGGRESION_PANEL_SLIDER_CLICKED");
        var chosenLevels = View.Batting.Planner.Levels;
        // Needs the levels first shown as well as the stored ones, to tell a moved slider from an
        // untouched one. Both stay as ShowBatting left them, however often the sliders move.
        BattingOrder.SetAggressionValues(KeepUnchangedLevels(levels.Stored, levels.Seen, chosenLevels));
    }

    void OpenBattingInnings(int innings)
    {
        bool opensSecond = innings == SecondInnings;
        Game.Events.LogForNewManager(
            opensSecond ? "SET_LINEUP_BATTING_SECOND_TAB_CLICKED" : "SET_LINEUP_BATTING_FIRST_TAB_CLICKED"
        );
        if (opensSecond && !Data.CanSetBowlFirstLineup)
        {
            Game.Dialogs.ShowAssistantToast("You cannot set the second batting order");
            // Falls back to the first innings, so that the lines below redraw that order instead
            // of the refused one.
            opensSecond = false;
        }
        batsSecond = opensSecond;
        ShowBatting();
        UpdateProblems();
    }

    async Task CopyBatting()
    {
        const string Question = "Your second batting order will be copied from the first batting order. Are you sure?";
        if (!await Game.Dialogs.Confirm("Copy first batting order?", Question, loses: true))
            return;
        // Goes through Copy, because two orders that shared one list would change together. The
        // second order's PowerplayOver isn't assigned.
        BowlFirstOrder.BattingPositions = BatFirstOrder.Copy().BattingPositions;
        ShowBatting();
        UpdateProblems();
    }

    void ShowBatting()
    {
        var players = BattingOrder.BattingOrder.Select(id => Lineup.FindPlayer(id)!);
        int[] storedLevels = [.. BattingOrder.GetAggressionValues()];
        // when chasing, every manager may choose the two extreme levels
        View.Batting.Planner.HasExtremes = batsSecond || Data.CanChooseExtremeAggression;
        View.Batting.Show(players, storedLevels, BattingOrder.PowerplayOver, batsSecond);
        // Has to come after Show, when the planner holds this order's levels as the page displays
        // them.
        levels = (storedLevels, [.. View.Batting.Planner.Levels]);
    }
}
