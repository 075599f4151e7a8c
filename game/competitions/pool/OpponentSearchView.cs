/*
 * Lays out a popup with two states, the search and the encounter, whose nodes are built up front
 * and swapped by turning them on and off. StopAtOpponent lets the reel come to rest, after which
 * ShowOpponent fills in the other club, hides the search and starts the animation. Nothing here
 * leads back to the search. The countdown is for display: PoolSearchController waits the same
 * number of seconds itself, and then opens the match.
 */
namespace Vantrel.Game;

/// <summary>
/// Shows the search for an opponent across the whole window: crests rush by, and stop at the opponent's. Then both
/// clubs are shown face to face, with a countdown during which the manager can set the line-up.
/// </summary>
public sealed class OpponentSearchView : Popup
{
    /// <summary>The number of seconds that the crests take to come to rest.</summary>
    public const float StopSeconds = 1.9f;

    const float OwnSideY = 214;
    const float OpponentSideY = 676;
    const float BandHeight = 330;
    /// <summary>
    /// Halfway between the two bands: the upper one ends at 214 + 330 = 544, the lower one starts
    /// at 676, and the mean is 610. It is written out, so it has to be changed along with them.
    /// </summary>
    const float MiddleY = 610;

    readonly PoolSide ownSide = new(fromLeft: true) { Anchor = new(0, 0), Shift = new(0, OwnSideY) };
    readonly PoolSide opponentSide = new(fromLeft: false)
    {
        Anchor = new(0, 0),
        Shift = new(0, OpponentSideY),
        Active = false,
    };
    /// <summary>
    /// Fills the place where the opponent's side will appear. ShowOpponent turns this off and the
    /// other on.
    /// </summary>
    readonly DrawnNode placeholder = new(DrawUnknown)
    {
        Anchor = new(0, 0),
        Shift = new(0, OpponentSideY),
        Width = Screen.PageWidth,
        Height = BandHeight,
        IsCached = true,
        Bleed = 130,
    };
    readonly CrestReel reel = new() { Anchor = new(0, 0), Shift = new(0, OpponentSideY + 34) };
    /// <summary>
    /// Moved up by half its size, so that its centre lies on MiddleY.
    /// </summary>
    readonly SearchClock clock = new() { Anchor = new(.5f, 0), Shift = new(0, MiddleY - SearchClock.Size / 2) };
    readonly ShinyText versus = new(
        "VS",
        TextStyles.Huge.WithSize(124),
        Fill.Vertical(SKColors.White, Palette.GoldLight, Palette.Gold),
        Palette.Night
    )
    {
        Anchor = new(.5f, 0),
        Shift = new(0, MiddleY - 64),
        Width = 260,
        Active = false,
    };
    /// <summary>
    /// Pieces shrink and fade together as their life runs out: with LifeLeft at .5, a piece of size
    /// 10 is drawn at size 5 and half opacity.
    /// </summary>
    readonly Particles sparks = new(90, (canvas, in piece) =>
        canvas.DrawDisc(
            piece.Position.X,
            piece.Position.Y,
            piece.Size * piece.LifeLeft,
            Palette.GoldLight.WithOpacity(piece.LifeLeft)
        )
    )
    {
        IgnoresInput = true,
    };
    /// <summary>
    /// Covers the window even when fully transparent, so it has to ignore input, or it could keep
    /// taps from the buttons beneath.
    /// </summary>
    readonly DrawnNode flash = new((canvas, r) => canvas.DrawBox(r, 0, SKColors.White))
    {
        Alpha = 0,
        IgnoresInput = true,
    };
    readonly Label heading = new("Looking for an opponent", TextStyles.BigTitle) { Align = .5f, Shadow = true };
    readonly Paragraph tip = new("", TextStyles.Body.WithColor(Palette.Muted)) { Align = .5f, MaxLines = 2 };
    readonly Label twoScreensNote = new(
        "You each play your own match, so both can win",
        TextStyles.Body.WithColor(Palette.Text)
    )
    {
        Align = .5f,
        Active = false,
    };
    readonly CountdownTimer timer = new(TextStyles.Score.FixedDigits) { Shadow = true };
    readonly Amount money = new(Currency.Money, "");
    readonly Amount reputation = new(Currency.Reputation, "");
    readonly Row prize;
    readonly Column searchControls = new() { Gap = Space.Large };
    readonly Column matchControls = new() { Gap = Space.Medium, Active = false };

    /// <summary>
    /// The row contains money and reputation, and a field initialiser can't refer to other instance
    /// fields, so it is created in the constructor.
    /// </summary>
    public OpponentSearchView() =>
        prize = new()
        {
            Justify = .5f,
            Gap = Space.Medium,
            Children = [new Label("A win earns", TextStyles.Body.WithColor(Palette.Muted)), money, reputation],
        };

    protected override float ClosedScale => 1;

    public Button CancelButton { get; } = new("Cancel", ButtonKind.Secondary) { Name = nameof(CancelButton) };
    public Button LineupButton { get; } =
        new("Line-up", ButtonKind.Secondary)
        {
            Name = nameof(LineupButton),
            Icon = Icon.AccountGroup,
            Height = Space.MainButton,
        };
    public Button PlayButton { get; } =
        new("Play")
        {
            Name = nameof(PlayButton),
            Icon = Icon.Play,
            Grow = 1,
            Height = Space.MainButton,
        };

    /// <summary>Raised when a crest passes the middle. The ticks build up suspense as the crests slow down.</summary>
    public event Action? Ticked
    {
        // Handlers are passed straight on to the reel, so the view keeps no list of its own.
        add => reel.CrestPassed += value;
        remove => reel.CrestPassed -= value;
    }

    /// <summary>
    /// Keyboard navigation starts after the line-up button, so that <see cref="PlayButton"/> comes first.
    /// </summary>
    protected override Node TabStartsAfter => LineupButton;

    protected override Node Build()
    {
        AddControls();
        var header = new Column
        {
            Anchor = new(.5f, 0),
            Shift = new(0, 88),
            Gap = 4,
            Width = Screen.PageWidth - 2 * Space.Edge,
            Children = [heading, twoScreensNote],
        };
        // Both sets of controls occupy the same area. They don't collide, because ShowOpponent
        // turns one off as it turns the other on.
        var footer = new Node
        {
            Anchor = new(0, 1),
            Width = Screen.PageWidth,
            Height = 260,
            Children = [CreateFooter(searchControls), CreateFooter(matchControls)],
        };
        // Listed from back to front: the background comes first, the sparks and "VS" come after
        // both clubs, and the flash comes last to cover them.
        return new Node
        {
            Children =
            [
                new NightBackground(),
                header,
                placeholder,
                reel,
                opponentSide,
                ownSide,
                clock,
                sparks,
                versus,
                footer,
                flash,
            ],
        };
    }

    /// <summary>Adds the controls for the search, and those that replace them once an opponent has been found.</summary>
    void AddControls()
    {
        searchControls.Add(tip);
        searchControls.Add(CancelButton);

        var countdown = new Row
        {
            Justify = .5f,
            Gap = Space.Medium,
            Children = [new Label("Your match starts in", TextStyles.Body), timer],
        };
        matchControls.Add(prize);
        matchControls.Add(countdown);
        matchControls.Add(new Row { Gap = Space.Medium, Children = [LineupButton, PlayButton] });
    }

    /// <summary>
    /// Pushes the content to the bottom, so that both sets of controls end at the same height
    /// although they differ in size.
    /// </summary>
    static Column CreateFooter(Node content) =>
        new()
        {
            Justify = 1,
            Padding = new Inset(Space.Edge, 0, Space.Edge, Space.Large),
            Children = [content],
        };

    protected override void OnStart()
    {
        base.OnStart();
        // The start lies a page width plus the side margin to the left, so the band is out of
        // sight on wide windows too. The move ends at an offset of zero, where Shift alone decides
        // the position.
        ownSide.Offset = new(-Screen.PageWidth - Screen!.SideMargin, 0);
        ownSide.MoveTo(default, .4f, Ease.Out);
    }

    protected override void Arrange()
    {
        float sideMargin = Screen!.SideMargin;
        ownSide.SideMargin = sideMargin;
        opponentSide.SideMargin = sideMargin;
        foreach (var part in new Node[] { placeholder, reel, flash })
        {
            // Stretches the part over both margins: with a margin of 50, it starts at -50 and is
            // 100 wider than the page. Only X is replaced, so the height at which it was placed is
            // kept.
            part.Shift = part.Shift with { X = -sideMargin };
            part.Width = Screen.PageWidth + 2 * sideMargin;
        }
        Content.Place(0, 0, W, H);
    }

    /// <summary>Shows the manager's own side, and a tip about the game to read while they wait.</summary>
    public void Show(CurrentUserData manager, int batting, int bowling, string tip)
    {
        ownSide.Show(manager.ClubLogoUrl, manager.TeamName, manager.UserName, manager.Face, batting, bowling);
        this.tip.Text = tip;
    }

    public (int Batting, int Bowling) OwnStars
    {
        // Changes the stars alone, for when a new line-up has been saved while the encounter is
        // already on show.
        set => ownSide.Stars = value;
    }

    /// <summary>Stops the crests at the opponent's, and then shows both clubs.</summary>
    /// <returns>Completes when both clubs are shown.</returns>
    public Wait StopAtOpponent(PoolOpponentData opponent)
    {
        // The button stays visible while the crests slow down. Pressing it then would still make
        // the controller ask the server to withdraw the search.
        CancelButton.Enabled = false;
        // The controller awaits this before it wires the play and line-up buttons. ShowOpponent
        // runs within the wait, but the animations it starts aren't waited for.
        return reel.StopAt(opponent.OpponentClubLogoUrl, StopSeconds).Then(() => ShowOpponent(opponent)).UntilEnded();
    }

    void ShowOpponent(PoolOpponentData opponent)
    {
        opponentSide.Show(
            opponent.OpponentClubLogoUrl,
            opponent.OpponentTeamName,
            opponent.OpponentUserName,
            opponent.OpponentProfilePictureUrl,
            opponent.OpponentTeamBattingStars,
            opponent.OpponentTeamBowlingStars
        );
        heading.Text = "Opponent found!";
        // The note speaks of two people who each play, so it is left out for a computer opponent.
        twoScreensNote.Active = opponent.IsPerson;
        money.Text = Format.Money(opponent.PrizeMoney);
        reputation.Text = $"{opponent.PrizeReputation}";
        // Depends on the money alone: with no prize money, the whole row disappears, including the
        // reputation.
        prize.Active = opponent.PrizeMoney > 0;
        timer.TimeLeft = opponent.TimeLeftToSetLineup;

        placeholder.Active = false;
        reel.Active = false;
        clock.Active = false;
        searchControls.Active = false;
        opponentSide.Active = true;
        versus.Active = true;
        matchControls.Active = true;
        // Comes last, when the nodes to be animated have been filled and turned on.
        AnimateEncounter();
    }

    /// <summary>Lets the two clubs clash, with a flash and sparks between them.</summary>
    void AnimateEncounter()
    {
        // Each starting value is set directly before its animation, which then runs from there to
        // the resting value. The flash drops from .8 to 0 in .45 seconds.
        flash.Alpha = .8f;
        flash.FadeTo(0, .45f);
        versus.Scale = 2.6f;
        versus.Alpha = 0;
        versus.FadeTo(1, .12f);
        versus.ScaleTo(1, .32f, Ease.Back);
        matchControls.Alpha = 0;
        // Held back until "VS" has nearly landed: the controls are fully visible after .3 + .4 =
        // .7 seconds.
        matchControls.FadeTo(1, .4f, delay: .3f);
        ownSide.Shake(12);
        opponentSide.Shake(12);
        sparks.Burst(new(W / 2, MiddleY), 80, 1000, size: 10, life: 1);
    }

    /// <summary>
    /// Draws the same kind of band as the opponent's side, from the right, so that the swap keeps
    /// the shape. It is static because a field initialiser passes it on, and that can't refer to an
    /// instance method.
    /// </summary>
    static void DrawUnknown(SKCanvas canvas, SKRect r)
    {
        var fill = Fill.Horizontal(Palette.PanelLow, Palette.PanelTop.Darken(.1f), Palette.PanelLow);
        PoolSide.DrawBand(canvas, r, fill, fromLeft: false);
        canvas.DrawText("Who will it be?", r.MidX, r.Bottom - 66, TextStyles.Heading.WithColor(Palette.Muted), .5f);
    }
}
