namespace Vantrel.Game;

/// <summary>Shows how long a trait takes to learn, how much time is left, or why it can't be learnt.</summary>
public sealed class TraitStudyRow : Row
{
    readonly IconView icon = new(Icon.ClockOutline, Palette.Muted, 30);
    readonly Label status = new("", TextStyles.Body) { Grow = 1 };
    readonly Bar done = new(0, Palette.Cyan) { Grow = 1, Height = 14 };
    readonly CountdownTimer left = new(TextStyles.SmallFigure);
    readonly Pill free = new("", Palette.Gold) { Icon = Icon.TicketConfirmation };

    public TraitStudyRow() => (Height, Gap, Padding, Children) = (44, Space.Small, new Inset(4, 0), [icon, status, done, left, free]);

    /// <summary>The number of weeks that a player can study at the academy for free.</summary>
    public int FreeWeeks { get; set; }

    /// <inheritdoc cref="TraitTreesData.WhyNotJoinAcademy"/>
    public string WhyNotJoinAcademy { get; set; } = "";

    public bool IsReadOnly { get; set; }

    /// <summary>Called when the player's time at the academy is over.</summary>
    public Action? StudyCompleted { set => left.TimerCompleteCallback = value; }

    public void Show(PlayerTrait trait)
    {
        bool isStudying = trait.IsBeingLearnt;
        (done.Active, status.Grow, done.Value) = (isStudying, isStudying ? 0 : 1, trait.AcademyProgress());
        left.Show(isStudying ? trait.TimeLeft : 0);
        if (isStudying && trait.LearntAt > 0) left.EndTime = trait.LearntAt;
        bool needsMore = trait.CanBeLearnt && FreeWeeks < trait.WeeksToLearn;
        (free.Active, free.Text) =
            (FreeWeeks > 0, needsMore ? $"{FreeWeeks} of {trait.WeeksToLearn} free weeks" : Quantity.Of(FreeWeeks, "free week"));
        (icon.Icon, status.Text) = IsReadOnly ? (Icon.Star, $"Nobody can learn this yet. {trait.WhyNotLearn}")
            : isStudying ? (Icon.School, "Trait activates in")
            : trait.IsLevelLearnt ? (Icon.CheckDecagram, "He has mastered it")
            : !trait.CanBeLearnt ? (Icon.Lock, trait.WhyNotLearn)
            : WhyNotJoinAcademy != "" ? (Icon.AccountClock, WhyNotJoinAcademy)
            : (Icon.ClockOutline, $"Misses up to {ClubRules.MatchesPerWeek * trait.WeeksToLearn} league matches");
    }
}
