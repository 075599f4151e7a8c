namespace Vantrel.Game;

/// <summary>Shows the manager's club in the pool, and what the manager can do now: find an opponent, resume a match, or wait.</summary>
public sealed class PoolCard : Node
{
    const float High = Space.MainButton;

    readonly ClubCrest crest = new("", 196);
    readonly Label name = new("", Letter.BigTitle) { Align = .5f, Shadow = true };
    readonly Label against = new("", Letter.SmallFigure) { Align = .5f, Shadow = true }, standing = new("", Letter.SmallFigure) { Align = .5f, Shadow = true };
    readonly Ring batting = new("Batting", 0, Palette.Gold), bowling = new("Bowling", 0, Palette.Cyan);
    readonly Pill up = new("Up", Palette.Lime) { Icon = Icon.ArrowUpBold, Filled = true };
    readonly CountdownTimer timer = new(Letter.SmallScore.Counting);
    readonly Label waitsFor = new("", Letter.Note.In(Palette.Text));
    readonly Row waiting = new() { Gap = Space.Medium, Height = High };

    public PoolCard()
    {
        waiting.Add(new Column { Grow = 1, Children = [waitsFor, timer] });
        waiting.Add(VideoButton);
        Add(new GroundPanel { View = .46f });
        Add(new Column
        {
            Padding = Space.Medium + 4,
            Children =
            [
                new Row { Gap = Space.Small, Children = [Rank, up, new Spacer(), FaqButton] },
                new Column
                {
                    Grow = 1, Along = .5f, Gap = Space.Small,
                    Children =
                    [
                        new Row
                        {
                            Along = .5f, Gap = Space.Large + Space.Small,
                            Children = [batting, new Node { Bleed = 80, Children = [new Drawn(DrawLight), crest] }, bowling],
                        },
                        name, against, standing,
                    ],
                },
                EveryBall, FindButton, MatchButton, waiting,
            ],
        });
    }

    public RankButton Rank { get; } = new() { Name = nameof(Rank) };
    public IconButton FaqButton { get; } = new(Icon.Help, 48) { Name = nameof(FaqButton), TouchReach = Space.Small };
    public Switch EveryBall { get; } = new("Decide every ball, with eleven");
    public Button FindButton { get; } = new("Find an opponent") { Name = nameof(FindButton), Icon = Icon.Magnify, Height = High };
    public Button MatchButton { get; } = new("Play on") { Name = nameof(MatchButton), Icon = Icon.Play, Height = High };
    /// <summary>Called when the players are back.</summary>
    public Action? Rested { set => timer.TimerCompleteCallback = value; }

    public Button VideoButton { get; } = new("Play sooner", ButtonKind.Gold) { Name = nameof(VideoButton), Icon = Icon.PlayBoxOutline };

    /// <summary>The score of the match that can be resumed. Empty if it hasn't begun, or was begun on another machine.</summary>
    public string Standing { set => (standing.Text, standing.Active) = (value, value != ""); }

    public void Show(F5PoolPageData page, CurrentUserData manager)
    {
        (crest.Source, name.Text) = (manager.ClubLogoUrl, manager.TeamName);
        (Rank.Text, up.Active) = ($"Rank {Format.Number(page.CurrentUserRank)}", page.HasWonPreviousF5Match);
        Rank.Tip = () => new Hint($"Your rank improves with every match you win. Ranking resets every {(manager.IsNewcomer ? "Sunday" : "day")}.");
        batting.FillTo(page.OwnTeamBattingStars);
        bowling.FillTo(page.OwnTeamBowlingStars);
        bool closed = page.FeatureAvailabilityTimeLeft > 0;
        int wait = closed ? page.FeatureAvailabilityTimeLeft : page.TimeLeftForNextMatch;
        MatchButton.Active = page.TimeLeftForNextMatch == -1;
        (against.Text, against.Active) = ($"v {page.Match.AwayTeamName}", MatchButton.Active);
        waiting.Active = !MatchButton.Active && wait > 0;
        EveryBall.Active = FindButton.Active = !MatchButton.Active && !waiting.Active;
        waitsFor.Text = closed ? "The pool opens in" : "Your players are back in";
        if (waiting.Active) timer.TimeLeft = wait;
        VideoButton.Active = page.CanWatchRewardedVideo && !closed;
    }

    static void DrawLight(SKCanvas canvas, SKRect r) =>
        canvas.Disc(r.MidX, r.MidY, r.Width * .9f, Fill.Glow(Palette.Blue.Lighter(.4f).Faint(.7f), Palette.Blue.Faint(.25f), Palette.Blue.Faint(0)));
}
