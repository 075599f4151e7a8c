/*
 * Lays out an icon, a status text, a progress bar, a countdown and a pill for free weeks, and
 * fills them from one trait. Show does the filling and asks GetStatus for the icon and text. The
 * properties are plain values that only Show and GetStatus read, so set them first and call Show
 * again after changing them.
 */
namespace Vantrel.Game;

/// <summary>Shows how long a trait takes to learn, how much time is left, or why it can't be learnt.</summary>
public sealed class TraitStudyRow : Row
{
    readonly IconView icon = new(Icon.ClockOutline, Palette.Muted, 30);
    readonly Label status = new("", TextStyles.Body) { Grow = 1 };
    readonly Bar progress = new(0, Palette.Cyan) { Grow = 1, Height = 14 };
    readonly CountdownTimer timeLeft = new(TextStyles.SmallFigure);
    readonly Pill freeWeeks = new("", Palette.Gold) { Icon = Icon.TicketConfirmation };

    public TraitStudyRow()
    {
        Height = 44;
        Gap = Space.Small;
        Padding = new Inset(4, 0);
        Children = [icon, status, progress, timeLeft, freeWeeks];
    }

    /// <summary>The number of weeks that a player can study at the academy for free.</summary>
    public int FreeWeeks { get; set; }

    /// <inheritdoc cref="TraitTreesData.WhyNotJoinAcademy"/>
    public string WhyNotJoinAcademy { get; set; } = "";

    public bool IsReadOnly { get; set; }

    /// <summary>Called when the player's time at the academy is over.</summary>
    public Action? StudyCompleted
    {
        set => timeLeft.TimerCompleteCallback = value;
    }

    public void Show(PlayerTrait trait)
    {
        bool isStudying = trait.IsBeingLearnt;
        (icon.Icon, status.Text) = GetStatus(trait);
        // Only one of the two grows into the spare width: the bar during study, the text
        // otherwise.
        status.Grow = isStudying ? 0 : 1;
        progress.Active = isStudying;
        progress.Value = trait.GetAcademyProgress();
        timeLeft.Show(isStudying ? trait.TimeLeft : 0);
        // A known end time is applied after Show has started the timer from TimeLeft, so this
        // order matters.
        if (isStudying && trait.LearntAt > 0)
            timeLeft.EndTime = trait.LearntAt;

        // With 2 free weeks and a trait that takes 3, the pill reads "2 of 3 free weeks"; with 3
        // or more, it gives just the number.
        bool needsMoreWeeks = trait.CanBeLearnt && FreeWeeks < trait.WeeksToLearn;
        freeWeeks.Active = FreeWeeks > 0;
        freeWeeks.Text = needsMoreWeeks
            ? $"{FreeWeeks} of {trait.WeeksToLearn} free weeks"
            : Quantity.Of(FreeWeeks, "free week");
    }

    (Icon Icon, string Text) GetStatus(PlayerTrait trait)
    {
        if (trait.IsBeingLearnt)
            return (Icon.School, "Trait activates in");
        if (trait.IsLevelLearnt)
            return (Icon.CheckDecagram, "He has mastered it");
        // The first match wins, so a read-only row still reports study and mastery, but never gets
        // as far as the estimate of missed matches.
        if (IsReadOnly)
            return (Icon.Star, $"Nobody can learn this yet. {trait.WhyNotLearn}");
        if (!trait.CanBeLearnt)
            return (Icon.Lock, trait.WhyNotLearn);
        if (WhyNotJoinAcademy != "")
            return (Icon.AccountClock, WhyNotJoinAcademy);
        int missedMatches = ClubRules.MatchesPerWeek * trait.WeeksToLearn;
        return (Icon.ClockOutline, $"Misses up to {missedMatches} league matches");
    }
}
