namespace Vantrel.Trials;

/// <summary>
/// Leaves pages at a random moment after a few actions, even in the middle of an animation. Once the next page has come
/// to rest, nothing of the previous one may be left.
/// </summary>
sealed class Departures : Trial
{
    const int MaxActions = 6;

    /// <summary>The maximum number of seconds between an action and the next one, or leaving the page.</summary>
    const float MaxSeconds = 2;

    const float RestSeconds = 16;

    public override string Question => "Does anything stay behind when a page is left in the middle of an animation?";

    public override void Run(TrialSession session)
    {
        while (!session.IsOver)
            session.RunAndUndo(() => LeaveRandomPage(session));
    }

    static void LeaveRandomPage(TrialSession session)
    {
        var dice = session.Dice;
        var seat = session.StartGame();
        seat.Go(session.Pages[dice.Next(session.Pages.Count)]);
        int actionCount = dice.Next(1, MaxActions + 1);
        for (int i = 0; i < actionCount; i++)
        {
            seat.SecondsAfterAction = dice.NextSingle() * MaxSeconds;
            seat.Input.Perform(seat.Input.Choose(dice));
        }
        string steps = $"{seat.Steps} > (left after {seat.SecondsAfterAction:0.0} seconds)";
        seat.Go(new ToGameManual());
        seat.Advance(RestSeconds);
        ReportRemains(session.Findings, seat.Game, steps);
        session.CloseGame(seat);
    }

    static void ReportRemains(Findings findings, GameManager game, string steps)
    {
        findings.Count("departures");
        foreach (var node in game.PopupLayer.Children.Where(node => node.Active && !StaysOnPurpose(node)))
            findings.Report("ABOVE", node.GetType().Name, steps);
        if (game.Screen!.Time.Scale != 1)
            findings.Report("SPEED", $"{game.Screen.Time.Scale}", steps);
        if (game.Audio.Sound.Music.CurrentSound is not Sounds.PagesMusic)
            findings.Report("MUSIC", $"{game.Audio.Sound.Music.CurrentSound}", steps);
        if (game.Audio.Sound.Ambience.CurrentSound is { } noise)
            findings.Report("NOISE", noise, steps);
    }

    /// <summary>
    /// Questions and celebrations wait for the manager. The others are invisible while they have nothing to show.
    /// </summary>
    static bool StaysOnPurpose(Node node) =>
        node is PopupView { StaysOpen: true } or NewsPopupView { Modal: false } or HandPointer { IsPointing: false };
}
