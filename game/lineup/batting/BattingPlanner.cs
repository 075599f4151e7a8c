namespace Vantrel.Game;

/// <summary>
/// Lets the manager plan how aggressively the side bats in each of five phases, and when the powerplay starts. Each
/// phase is drawn as a shot: the more aggressive the plan, the farther the ball goes.
/// </summary>
public sealed class BattingPlanner : Node
{
    /// <summary>The level that stands for a phase in which the batsmen decide for themselves.</summary>
    public const int AutoLevel = 5;

    const float StandWidth = 46;
    const float NearestShot = 72;
    const float EndMargin = 21;

    readonly OverStripes grass = new() { StandWidth = StandWidth };
    readonly ConfettiShower confetti = new();
    readonly PhaseSlider[] shots;
    readonly PhaseAutoToggle[] autoToggles;

    public BattingPlanner()
    {
        Clips = true;
        ClipCorner = Space.Corner;
        int phaseCount = OverStripes.Overs / OverStripes.OversPerPhase;
        shots = [.. Enumerable.Range(0, phaseCount).Select(_ => CreateShot())];
        autoToggles = [.. shots.Select(CreateAutoToggle)];
        Children = [grass, Powerplay.Highlight, Powerplay, .. shots, .. autoToggles, confetti];
    }

    PhaseSlider CreateShot()
    {
        var shot = new PhaseSlider { Maximum = Aggression.UltraAggressive };
        shot.LevelChosen = level =>
        {
            if (level == Aggression.UltraAggressive)
                Cheer(shot);
            Changed?.Invoke();
        };
        return shot;
    }

    PhaseAutoToggle CreateAutoToggle(PhaseSlider shot)
    {
        var toggle = new PhaseAutoToggle();
        toggle.Changed += isOn =>
        {
            shot.IsAuto = isOn;
            Changed?.Invoke();
        };
        return toggle;
    }

    public Shirt Shirt
    {
        set
        {
            foreach (var (phase, shot) in shots.Index())
                shot.Appearance = value.CreateAppearance(phase);
        }
    }

    /// <summary>Whether the manager may choose the two extreme levels.</summary>
    public bool HasExtremes
    {
        set
        {
            foreach (var shot in shots)
            {
                shot.Minimum = value ? Aggression.UltraDefensive : Aggression.Defensive;
                shot.Maximum = value ? Aggression.UltraAggressive : Aggression.Aggressive;
            }
            InvalidateContent();
        }
    }

    public PowerplayMark Powerplay { get; } = new();

    /// <summary>
    /// The aggression level for each phase, or <see cref="AutoLevel"/> if the batsmen decide for themselves.
    /// </summary>
    public IEnumerable<int> Levels => shots.Select(shot => shot.IsAuto ? AutoLevel : (int)shot.Value);

    /// <summary>Raised when the manager has chosen another level for a phase.</summary>
    public event Action? Changed;

    /// <param name="chases">Whether the side bats second. Only then can phases be left to the batsmen.</param>
    public void Show(IEnumerable<int> levels, int powerplayOver, bool chases = false)
    {
        // the balls are hit one after another
        const float FirstDelay = .15f;
        const float DelayBetweenShots = .2f;
        Powerplay.Show(powerplayOver);
        foreach (var (phase, level) in levels.Index())
        {
            bool isPlanned = level is >= 0 and not AutoLevel;
            bool isAuto = chases && !isPlanned;
            autoToggles[phase].Active = chases;
            autoToggles[phase].IsOn = isAuto;
            shots[phase].IsAuto = isAuto;
            int shownLevel = isPlanned ? level : Aggression.Defensive;
            shots[phase].Show(shownLevel, delay: FirstDelay + phase * DelayBetweenShots);
        }
    }

    /// <summary>Throws confetti where the hardest shot lands in the crowd.</summary>
    void Cheer(PhaseSlider shot) =>
        confetti.Burst(
            new(W - StandWidth / 2, shot.Y + shot.H / 2),
            count: 18,
            speed: 300,
            direction: -25,
            spread: 110,
            size: 13,
            life: .9f
        );

    /// <summary>
    /// Places the phases below each other. The less aggressive the highest level that the manager may choose, the
    /// narrower the sliders.
    /// </summary>
    protected override void Arrange()
    {
        const float ToggleWidth = 56;
        const float ToggleHeight = 28;
        grass.Place(0, 0, W, H);
        confetti.Place(0, 0, W, H);
        Powerplay.Highlight.Place(0, 0, W, H);
        Powerplay.Place(0, 0, OverStripes.RulerWidth, H);
        float phaseHeight = H / shots.Length;
        // at level 0, a slider's ball would be at NearestShot, measured from the ruler, and each level moves it farther
        float levelDistance = (W - OverStripes.RulerWidth - EndMargin - NearestShot) / Aggression.UltraAggressive;
        float toggleX = W - StandWidth - 10 - ToggleWidth;
        foreach (var (phase, shot) in shots.Index())
        {
            // the track extends a little beyond the ball's first and last positions
            float width = NearestShot + shot.Maximum * levelDistance + PhaseSlider.TrackInset;
            shot.BallStart = NearestShot + shot.Minimum * levelDistance - PhaseSlider.TrackInset;
            shot.Place(OverStripes.RulerWidth, phase * phaseHeight, width, phaseHeight);
            float phaseBottom = (phase + 1) * phaseHeight;
            autoToggles[phase].Place(toggleX, phaseBottom - 7 - ToggleHeight, ToggleWidth, ToggleHeight);
        }
    }

    protected override void DrawAboveChildren(SKCanvas canvas) =>
        canvas.DrawOutline(
            Bounds,
            Space.Corner,
            Fill.Vertical(SKColors.White.WithOpacity(.45f), SKColors.White.WithOpacity(.12f))
        );
}
