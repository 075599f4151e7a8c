/*
 * Opens each page once to list its controls, then opens it again for each press, so that a press
 * starts from a fresh page. The number of presses per kind is kept across all pages, which limits
 * how often similar buttons are tried. A press is reported if the server refuses it, or if nothing
 * observable follows.
 */
namespace Vantrel.Trials;

/// <summary>Presses every button on all pages, and undoes each press before the next.</summary>
sealed class Refusals : Trial
{
    const int MaxPerKind = 3;

    public override string Question => "Is any press of a button refused, or without effect?";

    public override void Run(TrialSession session)
    {
        var pressesByKind = new Dictionary<string, int>();
        var seat = session.StartGame();
        foreach (var page in session.Pages)
        {
            if (session.IsOver)
                return;
            session.RunAndUndo(() => seat.Go(page));
            session.Findings.Count("pages");
            foreach (var (control, action) in seat.Input.AvailableActions)
            {
                if (control is not Pressable { Enabled: true, Locked: false, Pressed: not null } || session.IsOver)
                    continue;
                // Counts on beyond the limit: of 20 buttons of one kind, the first 3 are tried and
                // the rest skipped.
                int presses = pressesByKind.GetValueOrDefault(action.Kind) + 1;
                pressesByKind[action.Kind] = presses;
                if (presses > MaxPerKind)
                    continue;
                session.RunAndUndo(() =>
                {
                    seat.Go(page);
                    CheckButton(session, seat, action);
                });
            }
        }
    }

    static void CheckButton(TrialSession session, Seat seat, UserAction action)
    {
        var game = seat.Game;
        var findings = session.Findings;
        var before = (game.Page, seat.Popup);
        // Cleared only now, because opening the page also sends requests and draws, which would
        // otherwise be taken for effects of the press.
        seat.Refusals.Clear();
        seat.RequestedPaths.Clear();
        seat.Screen.TakeDirtyAreas();
        // A button that can't be found or reached isn't counted as a press.
        if (!seat.Input.Perform(action))
            return;
        findings.Count("presses");
        foreach (string refusal in seat.Refusals)
            findings.Report("REFUSED", refusal, seat.Steps);
        bool isSamePage = before == (game.Page, seat.Popup);
        bool isAnythingDrawn = seat.Screen.TakeDirtyAreas().Length > 0;
        // One sign of an effect is enough: a button that only redraws something isn't reported.
        if (seat.RequestedPaths.Count == 0 && isSamePage && !isAnythingDrawn)
            findings.Report("NOTHING", action.Kind, seat.Steps);
    }
}
