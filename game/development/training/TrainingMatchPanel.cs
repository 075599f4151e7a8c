namespace Vantrel.Game;

/// <summary>
/// The match that the team trains for, and the time left to do so. Members can press it to choose another match.
/// </summary>
public sealed class TrainingMatchPanel : PressableArea
{
    readonly Label opponent = new("", TextStyles.Name) { Grow = 1 };
    readonly Label status = new("", TextStyles.Note);
    readonly CountdownTimer timer = new(TextStyles.Figure.FixedDigits);
    readonly IconView chevron = new(Icon.ChevronDown, Palette.Muted, 34);
    readonly IconView matchIcon = new(Icon.SwordCross, Palette.Text, 34);
    readonly IconBadge completeIcon = new(Icon.CheckBold, Palette.Green, 48);
    TrainableMatchData? shownMatch;

    public TrainingMatchPanel()
    {
        Corner = Space.Corner;
        var texts = new Column { Grow = 1, Children = [opponent, status] };
        var contents = new Row
        {
            Gap = Space.Medium,
            Height = 56,
            Children = [matchIcon, completeIcon, texts, timer, chevron],
        };
        Add(new Panel { Padding = new Inset(Space.Medium, Space.Small), Child = contents });
    }

    /// <summary>Called when the match has started.</summary>
    public Action CountdownCompleted
    {
        set => timer.TimerCompleteCallback = value;
    }

    /// <param name="isMember">Whether the manager is a member. Only members can train for a later match.</param>
    /// <param name="hasOthers">Whether there are other matches to choose from.</param>
    public void Show(TrainableMatchData match, bool isMember, bool hasOthers)
    {
        bool isComplete = match.TimerCaption == TrainableMatchData.Complete;
        opponent.Text = match.OpponentTeamName == "" ? "Next league match" : $"Against {match.OpponentTeamName}";
        status.Text = isComplete ? "Training complete. Match in" : match.TimerCaption;
        completeIcon.Active = isComplete;
        matchIcon.Active = !isComplete;
        // for the same data, let the countdown run on: the number of seconds in the data is out of date by now
        if (match != shownMatch)
            timer.Show(match.SecondsUntilMatch);
        shownMatch = match;
        chevron.Icon = isMember ? Icon.ChevronDown : Icon.Lock;
        chevron.Active = !isMember || hasOthers;
    }
}
