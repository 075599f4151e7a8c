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
        Add(grass);
        Add(Powerplay.Highlight);
        Add(Powerplay);
        shots =
        [
            .. Enumerable
                .Range(0, OverStripes.Overs / OverStripes.OversPerPhase)
                .Select(_ => new PhaseSlider { Maximum = Aggression.UltraAggressive }),
        ];
        foreach (var shot in shots)
        {
            Add(shot);
            shot.LevelChosen = level =>
            {
                if (level == Aggression.UltraAggressive)
                    Cheer(shot);
                Changed?.Invoke();
            };
        }
        autoToggles = [.. shots.Select(_ => Add(new PhaseAutoToggle()))];
        foreach (var (shot, autoToggle) in shots.Zip(autoToggles))
            autoToggle.Changed += isOn =>
            {
                shot.IsAuto = isOn;
                Changed?.Invoke();
            };
        Add(confetti);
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
                if (value)
                {
                    shot.Minimum = Aggression.UltraDefensive;
                    shot.Maximum = Aggression.UltraAggressive;
                }
                else
                {
                    shot.Minimum = Aggression.Defensive;
                    shot.Maximum = Aggression.Aggressive;
                }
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
        Powerplay.Show(powerplayOver);
        foreach (var (phase, level) in levels.Index())
        {
            bool isPlanned = level is >= 0 and not AutoLevel;
            bool isAuto = chases && !isPlanned;
            autoToggles[phase].Active = chases;
            autoToggles[phase].IsOn = isAuto;
            shots[phase].IsAuto = isAuto;
            shots[phase].Show(isPlanned ? level : Aggression.Defensive, delay: .15f + phase * .2f);
        }
    }

    /// <summary>Throws confetti where the hardest shot lands in the crowd.</summary>
    void Cheer(PhaseSlider shot) =>
        confetti.Burst(
            new(W - StandWidth / 2, shot.Y + shot.H / 2),
            18,
            speed: 300,
            direction: -25,
            spread: 110,
            size: 13,
            life: .9f
        );

    protected override void Arrange()
    {
        grass.Place(0, 0, W, H);
        confetti.Place(0, 0, W, H);
        Powerplay.Highlight.Place(0, 0, W, H);
        Powerplay.Place(0, 0, OverStripes.RulerWidth, H);
        float phaseHeight = H / shots.Length;
        float levelDistance = (W - OverStripes.RulerWidth - EndMargin - NearestShot) / Aggression.UltraAggressive;
        foreach (var (phase, shot) in shots.Index())
        {
            float width = NearestShot + shot.Maximum * levelDistance + PhaseSlider.TrackInset;
            shot.BallStart = NearestShot + shot.Minimum * levelDistance - PhaseSlider.TrackInset;
            shot.Place(OverStripes.RulerWidth, phase * phaseHeight, width, phaseHeight);
            autoToggles[phase].Place(W - StandWidth - 66, (phase + 1) * phaseHeight - 35, 56, 28);
        }
    }

    protected override void DrawAboveChildren(SKCanvas canvas) =>
        canvas.DrawOutline(
            Bounds,
            Space.Corner,
            Fill.Vertical(SKColors.White.WithOpacity(.45f), SKColors.White.WithOpacity(.12f))
        );
}
