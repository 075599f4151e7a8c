/*
 * Lays out the card of the manager's club and picks the next step to offer. Show fills in the club
 * and ends with ShowNextStep, which reads the two waiting times of the page and turns the matching
 * controls on and the others off. The card doesn't act on presses itself: its owner attaches
 * handlers to the public buttons, the switch and CountdownCompleted. Score is set apart from Show,
 * because it comes from the match saved on the device and not from the page.
 */
namespace Vantrel.Game;

/// <summary>
/// Shows the manager's club in the pool, and what the manager can do now: find an opponent, resume a match, or wait.
/// </summary>
public sealed class PoolCard : Node
{
    /// <summary>
    /// Shared by the two main buttons and the waiting row, which take each other's place at the
    /// bottom of the card.
    /// </summary>
    const float ButtonHeight = Space.MainButton;

    readonly ClubCrest crest = new("", 196);
    readonly Label name = new("", TextStyles.BigTitle) { Align = .5f, Shadow = true };
    readonly Label opponent = new("", TextStyles.SmallFigure) { Align = .5f, Shadow = true };
    readonly Label score = new("", TextStyles.SmallFigure) { Align = .5f, Shadow = true };
    readonly ValueRing batting = new("Batting", 0, Palette.Gold);
    readonly ValueRing bowling = new("Bowling", 0, Palette.Cyan);
    readonly Pill climbedPill = new("Up", Palette.Lime) { Icon = Icon.ArrowUpBold, Filled = true };
    readonly CountdownTimer timer = new(TextStyles.SmallScore.FixedDigits);
    readonly Label waitReason = new("", TextStyles.Note.WithColor(Palette.Text));
    readonly Row waitRow = new() { Gap = Space.Medium, Height = ButtonHeight };

    public PoolCard()
    {
        waitRow.Add(new Column { Grow = 1, Children = [waitReason, timer] });
        waitRow.Add(VideoButton);
        var header = new Row { Gap = Space.Small, Children = [RankButton, climbedPill, new Spacer(), FaqButton] };
        // The glow is listed before the crest and so lies behind it. At a width of 196, it reaches
        // 196 × .9 = 176 from the centre, 78 past the edge, for which the Bleed leaves room.
        var shiningCrest = new Node { Bleed = 80, Children = [new DrawnNode(DrawGlow), crest] };
        var strengths = new Row
        {
            Justify = .5f,
            Gap = Space.Large + Space.Small,
            Children = [batting, shiningCrest, bowling],
        };
        var club = new Column
        {
            Grow = 1,
            Justify = .5f,
            Gap = Space.Small,
            Children = [strengths, name, opponent, score],
        };
        Add(new GroundPanel { PicturePosition = .46f });
        Add(
            new Column
            {
                Padding = Space.Medium + 4,
                Children = [header, club, EveryBall, FindButton, ResumeButton, waitRow],
            }
        );
    }

    public RankButton RankButton { get; } = new() { Name = nameof(RankButton) };
    public IconButton FaqButton { get; } = new(Icon.Help, 48) { Name = nameof(FaqButton), TouchMargin = Space.Small };
    public Switch EveryBall { get; } = new("Decide every ball, eleven a side");
    public Button FindButton { get; } =
        new("Find an opponent")
        {
            Name = nameof(FindButton),
            Icon = Icon.Magnify,
            Height = ButtonHeight,
        };
    public Button ResumeButton { get; } =
        new("Play on")
        {
            Name = nameof(ResumeButton),
            Icon = Icon.Play,
            Height = ButtonHeight,
        };

    /// <summary>Called when the players have rested and can play again.</summary>
    public Action? CountdownCompleted
    {
        set => timer.TimerCompleteCallback = value;
    }

    public Button VideoButton { get; } =
        new("Play sooner", ButtonKind.Gold) { Name = nameof(VideoButton), Icon = Icon.PlayBoxOutline };

    /// <summary>
    /// The score of the match that can be resumed. Empty if it hasn't started, or was started on another device.
    /// </summary>
    public string Score
    {
        set
        {
            score.Text = value;
            // Hiding the empty label keeps it from taking up a line below the opponent's name.
            score.Active = value != "";
        }
    }

    public void Show(FiveOverPoolPage page, CurrentUserData manager)
    {
        crest.Source = manager.ClubLogoUrl;
        name.Text = manager.TeamName;
        batting.FillTo(page.OwnTeamBattingStars);
        bowling.FillTo(page.OwnTeamBowlingStars);
        // Follows from the last result alone. No ranks are compared here.
        climbedPill.Active = page.HasWonPreviousMatch;
        string resetDay = manager.IsNewcomer ? "Sunday" : "day";
        RankButton.Text = $"Rank {Format.Number(page.UserRank)}";
        // The hint is created when it is asked for, with the reset day that was worked out in this
        // call.
        RankButton.Tip = () =>
            new Hint($"Your rank improves with every match you win. The ranking resets every {resetDay}.");
        ShowNextStep(page);
    }

    /// <summary>Lets the manager resume a match, wait until they can play, or find an opponent.</summary>
    void ShowNextStep(FiveOverPoolPage page)
    {
        // SecondsUntilNextMatch carries two meanings: this value marks an unfinished match, and
        // others are a time to wait.
        const int HasUnfinishedMatch = -1;
        bool isPlaying = page.SecondsUntilNextMatch == HasUnfinishedMatch;
        bool isPoolClosed = page.SecondsUntilOpen > 0;
        // The opening of the pool outweighs the players' rest: with 3600 seconds until it opens
        // and 600 of rest, the card counts down from 3600.
        int waitSeconds = isPoolClosed ? page.SecondsUntilOpen : page.SecondsUntilNextMatch;
        bool mustWait = !isPlaying && waitSeconds > 0;
        // Exactly one of isPlaying, mustWait and canPlay is true. A value of -1 means playing on,
        // even while the pool is closed. With an open pool, 600 means waiting and 0 means a search
        // can start.
        bool canPlay = !isPlaying && !mustWait;

        ResumeButton.Active = isPlaying;
        // Read even when no match is unfinished, so the page's Match must not be null.
        opponent.Text = $"v {page.Match.AwayTeamName}";
        opponent.Active = isPlaying;

        waitRow.Active = mustWait;
        waitReason.Text = isPoolClosed ? "The pool opens in" : "Your players are back in";
        // Set only for a positive time, so the timer isn't given 0 or the -1 of an unfinished
        // match.
        if (mustWait)
            timer.TimeLeft = waitSeconds;
        // The clip shortens the players' rest, which is no help while the pool itself is closed.
        // The button sits in the waiting row and disappears with it.
        VideoButton.Active = page.CanWatchRewardedVideo && !isPoolClosed;

        // The choice is offered only before a search, together with the button that starts one.
        EveryBall.Active = canPlay;
        FindButton.Active = canPlay;
    }

    static void DrawGlow(SKCanvas canvas, SKRect r)
    {
        var glow = Fill.Radial(
            Palette.Blue.Lighten(.4f).WithOpacity(.7f),
            Palette.Blue.WithOpacity(.25f),
            Palette.Blue.WithOpacity(0)
        );
        // The outermost colour is the same blue at zero opacity, so the disc fades out without a
        // visible rim.
        canvas.DrawDisc(r.MidX, r.MidY, r.Width * .9f, glow);
    }
}
