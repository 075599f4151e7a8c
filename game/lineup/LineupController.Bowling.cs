/*
 * Keeps the over planner in line with the bowling plans of the two match orders. The field
 * bowlsFirst picks the order that BowlingOrder returns; ShowBowling loads its overs into the
 * planner, and ApplyOvers writes the planner's plan back after a change or a reset. Code that
 * changes an order directly, as CopyBowling does, must call ShowBowling afterwards, or the next
 * edit would write the planner's old plan over it.
 */
namespace Vantrel.Game;

/// <summary>The third step: who bowls which over.</summary>
public sealed partial class LineupController
{
    bool bowlsFirst;

    /// <summary>
    /// Doesn't depend on batsSecond, so the batting and bowling steps can have different orders
    /// open.
    /// </summary>
    MatchOrder BowlingOrder => bowlsFirst ? BowlFirstOrder : BatFirstOrder;

    void WireBowling()
    {
        var step = View.Bowling;
        step.Innings.Changed += OpenBowlingInnings;
        step.Planner.Changed += OnOversChanged;
        step.Planner.BowlerPressed = player =>
        {
            Game.Events.LogForNewManager("SET_LINEUP_BOWLING_PLAYER_CLICKED");
            Show(new PlayerPopup(player));
        };
        step.Planner.OverRefused = reason =>
        {
            LogOver("UNSUCCESSFUL");
            Game.Dialogs.ShowAssistantToast(reason);
        };
        step.ResetButton.Pressed = () => Run(ResetOvers);
        step.CopyButton.Pressed = () => Run(CopyBowling);
    }

    void OpenBowlingInnings(int innings)
    {
        bool opensFirst = innings == FirstInnings;
        Game.Events.LogForNewManager(opensFirst ? "SET_LINEUP_BOWLING_FIRST_TAB" : "SET_LINEUP_BOWLING_SECOND_TAB");
        if (opensFirst && !Data.CanSetBowlFirstLineup)
        {
            Game.Dialogs.ShowAssistantToast("You cannot set the first bowling order");
            // ShowBowling then puts the tab back on the second innings, as it sets SelectedIndex
            // from bowlsFirst.
            opensFirst = false;
        }
        ShowBowling(first: opensFirst);
        UpdateProblems();
    }

    void OnOversChanged()
    {
        // the toast may still say why an earlier over couldn't be assigned
        Game.Dialogs.HideToast();
        // Read before ApplyOvers stores the new plan: going from 7 planned overs to 8 logs
        // ASSIGNED, from 8 to 8 REASSIGNED, and from 8 to 7 REMOVED.
        int previousCount = BowlingOrder.PlannedOvers.Count;
        ApplyOvers();
        int addedCount = BowlingOrder.PlannedOvers.Count - previousCount;
        LogOver(
            addedCount switch
            {
                > 0 => "ASSIGNED",
                0 => "REASSIGNED",
                _ => "REMOVED",
            }
        );
    }

    /// <param name="result">The outcome of pressing an over, as part of the event's name.</param>
    void LogOver(string result)
    {
        Game.Events.LogForNewManager("LINEUP_BOWLING_OVER_CLICKED");
        Game.Events.LogForNewManager($"LINEUP_BOWL_{result}");
    }

    async Task ResetOvers()
    {
        if (!await ConfirmReset())
            return;
        var planner = View.Bowling.Planner;
        planner.Plan.Clear();
        planner.ShowOvers();
        // Calls ApplyOvers and not OnOversChanged, which would log the reset as a removed over.
        ApplyOvers();
    }

    void ApplyOvers()
    {
        Lineup.SetBowlingPlan(BowlingOrder, View.Bowling.Planner.Plan);
        UpdateProblems();
    }

    async Task CopyBowling()
    {
        const string Question = "Your first bowling order will be copied from the second bowling order. Are you sure?";
        // If the first bowling order has no planned overs, the copy replaces nothing, and the
        // dialog needn't warn of a loss.
        bool losesOvers = BowlFirstOrder.PlannedOvers.Count > 0;
        if (!await Game.Dialogs.Confirm("Copy second bowling order?", Question, loses: losesOvers))
            return;
        BowlFirstOrder.PlannedOvers = BatFirstOrder.Copy().PlannedOvers;
        ShowBowling();
        UpdateProblems();
    }

    void ShowBowling(bool first)
    {
        bowlsFirst = first;
        ShowBowling();
    }

    void ShowBowling()
    {
        var step = View.Bowling;
        step.Innings.SelectedIndex = bowlsFirst ? FirstInnings : SecondInnings;
        // CopyBowling writes to BowlFirstOrder, so its button is active just while that order is
        // open.
        step.CopyButton.Active = bowlsFirst;
        step.Planner.Plan.SetOvers(BowlingOrder, Lineup.FindPlayer);
        step.Planner.Show(Lineup.Bowlers);
    }
}
