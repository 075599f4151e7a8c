namespace Vantrel.Game;

/// <summary>
/// Shows the manager's club in the pool, and what the manager can do now: find an opponent, resume a match, or wait.
/// </summary>
public sealed class PoolCard : Node
{
    const float ButtonHeight = Space.MainButton;

    readonly ClubCrest crest = new("", 196);
    readonly Label name = new("", TextStyles.BigTitle) { Align = .5f, Shadow = true };
    readonly Label against = new("", TextStyles.SmallFigure) { Align = .5f, Shadow = true };
    readonly Label standing = new("", TextStyles.SmallFigure) { Align = .5f, Shadow = true };
    readonly ValueRing batting = new("Batting", 0, Palette.Gold);
    readonly ValueRing bowling = new("Bowling", 0, Palette.Cyan);
    readonly Pill climbedPill = new("Up", Palette.Lime) { Icon = Icon.ArrowUpBold, Filled = true };
    readonly CountdownTimer timer = new(TextStyles.SmallScore.FixedDigits);
    readonly Label waitReason = new("", TextStyles.Note.In(Palette.Text));
    readonly Row waitRow = new() { Gap = Space.Medium, Height = ButtonHeight };

    public PoolCard()
    {
        waitRow.Add(new Column { Grow = 1, Children = [waitReason, timer] });
        waitRow.Add(VideoButton);
        Add(new GroundPanel { PicturePosition = .46f });
        Add(
            new Column
            {
                Padding = Space.Medium + 4,
                Children =
                [
                    new Row { Gap = Space.Small, Children = [RankButton, climbedPill, new Spacer(), FaqButton] },
                    new Column
                    {
                        Grow = 1,
                        Justify = .5f,
                        Gap = Space.Small,
                        Children =
                        [
                            new Row
                            {
                                Justify = .5f,
                                Gap = Space.Large + Space.Small,
                                Children =
                                [
                                    batting,
                                    new Node { Bleed = 80, Children = [new DrawnNode(DrawLight), crest] },
                                    bowling,
                                ],
                            },
                            name,
                            against,
                            standing,
                        ],
                    },
                    EveryBall,
                    FindButton,
                    ResumeButton,
                    waitRow,
                ],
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
            standing.Text = value;
            standing.Active = value != "";
        }
    }

    public void Show(FiveOverPoolPage page, CurrentUserData manager)
    {
        crest.Source = manager.ClubLogoUrl;
        name.Text = manager.TeamName;
        RankButton.Text = $"Rank {Format.Number(page.UserRank)}";
        climbedPill.Active = page.HasWonPreviousMatch;
        RankButton.Tip = () =>
            new Hint(
                $"Your rank improves with every match you win. The ranking resets every {(manager.IsNewcomer ? "Sunday" : "day")}."
            );
        batting.FillTo(page.OwnTeamBattingStars);
        bowling.FillTo(page.OwnTeamBowlingStars);
        bool closed = page.SecondsUntilOpen > 0;
        int wait = closed ? page.SecondsUntilOpen : page.SecondsUntilNextMatch;
        ResumeButton.Active = page.SecondsUntilNextMatch == -1;
        against.Text = $"v {page.Match.AwayTeamName}";
        against.Active = ResumeButton.Active;
        waitRow.Active = !ResumeButton.Active && wait > 0;
        EveryBall.Active = FindButton.Active = !ResumeButton.Active && !waitRow.Active;
        waitReason.Text = closed ? "The pool opens in" : "Your players are back in";
        if (waitRow.Active)
            timer.TimeLeft = wait;
        VideoButton.Active = page.CanWatchRewardedVideo && !closed;
    }

    static void DrawLight(SKCanvas canvas, SKRect r) =>
        canvas.Disc(
            r.MidX,
            r.MidY,
            r.Width * .9f,
            Fill.Radial(Palette.Blue.Lighter(.4f).Opacity(.7f), Palette.Blue.Opacity(.25f), Palette.Blue.Opacity(0))
        );
}
