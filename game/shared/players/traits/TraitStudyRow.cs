namespace Vantrel.Game;

/// <summary>Shows how long a trait takes to learn, how much time is left, or why it can't be learnt.</summary>
public sealed class TraitStudyRow : Row
{
    readonly IconView icon = new(Icon.ClockOutline, Palette.Muted, 30);
    readonly Label status = new("", TextStyles.Body) { Grow = 1 };
    readonly Bar done = new(0, Palette.Cyan) { Grow = 1, Height = 14 };
    readonly CountdownTimer left = new(TextStyles.SmallFigure);
    readonly Pill free = new("", Palette.Gold) { Icon = Icon.TicketConfirmation };

    public TraitStudyRow()
    {
        Height = 44;
        Gap = Space.Small;
        Padding = new Inset(4, 0);
        Children = [icon, status, done, left, free];
    }

    /// <summary>The number of weeks that a player can study at the academy for free.</summary>
    public int FreeWeeks { get; set; }

    /// <inheritdoc cref="TraitTreesData.WhyNotJoinAcademy"/>
    public string WhyNotJoinAcademy { get; set; } = "";

    public bool IsReadOnly { get; set; }

    /// <summary>Called when the player's time at the academy is over.</summary>
    public Action? StudyCompleted
    {
        set => left.TimerCompleteCallback = value;
    }

    public void Show(PlayerTrait trait)
    {
        bool isStudying = trait.IsBeingLearnt;
        done.Active = isStudying;
        status.Grow = isStudying ? 0 : 1;
        done.Value = trait.AcademyProgress();
        left.Show(isStudying ? trait.TimeLeft : 0);
        if (isStudying && trait.LearntAt > 0)
            left.EndTime = trait.LearntAt;
        bool needsMore = trait.CanBeLearnt && FreeWeeks < trait.WeeksToLearn;
        free.Active = FreeWeeks > 0;
        free.Text = needsMore ? $"{FreeWeeks} of {trait.WeeksToLearn} free weeks" : Quantity.Of(FreeWeeks, "free week");
        if (IsReadOnly)
        {
            icon.Icon = Icon.Star;
            status.Text = $"Nobody can learn this yet. {trait.WhyNotLearn}";
        }
        else if (isStudying)
        {
            icon.Icon = Icon.School;
            status.Text = "Trait activates in";
        }
        else if (trait.IsLevelLearnt)
        {
            icon.Icon = Icon.CheckDecagram;
            status.Text = "He has mastered it";
        }
        else if (!trait.CanBeLearnt)
        {
            icon.Icon = Icon.Lock;
            status.Text = trait.WhyNotLearn;
        }
        else if (WhyNotJoinAcademy != "")
        {
            icon.Icon = Icon.AccountClock;
            status.Text = WhyNotJoinAcademy;
        }
        else
        {
            icon.Icon = Icon.ClockOutline;
            status.Text = $"Misses up to {ClubRules.MatchesPerWeek * trait.WeeksToLearn} league matches";
        }
    }
}
