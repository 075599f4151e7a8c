namespace Vantrel.Game;

/// <summary>How an auction concerns the manager.</summary>
public enum AuctionInterest
{
    Leading,
    Outbid,
    Bookmarked,
    Selling,
}

/// <summary>A timeline of the auctions that concern the manager. The first to end are on the left.</summary>
public sealed class AuctionTimeline : Node
{
    const float FaceSize = 54;
    const float LineY = 150;
    const int LevelCount = 3;

    /// <summary>The number of seconds between two updates.</summary>
    const int UpdateInterval = 5;

    /// <summary>The number of marks that the timeline shows at least.</summary>
    const int MinMarks = 4;

    static readonly (string Name, int Seconds)[] allMarks =
    [
        ("1 min", 60),
        ("5 min", 300),
        ("15 min", 900),
        ("45 min", 2700),
        ("6 h", 6 * 3600),
        ("1 day", 24 * 3600),
        ("3 days", 72 * 3600),
    ];

    /// <summary>
    /// The marks that the timeline shows. If the server's world runs fast, auctions are shorter, and the later marks
    /// aren't needed.
    /// </summary>
    (string Name, int Seconds)[] marks = allMarks[..MinMarks];

    public static (string Word, SKColor Color) StyleOf(AuctionInterest interest) =>
        interest switch
        {
            AuctionInterest.Leading => ("You lead", Palette.Lime),
            AuctionInterest.Outbid => ("Outbid", Palette.Red),
            AuctionInterest.Bookmarked => ("Bookmarked", Palette.Orange),
            _ => ("Your sale", Palette.Gold),
        };

    /// <param name="auctions">The players for sale, each with the number of seconds until the auction ends.</param>
    /// <param name="open">Called when the manager has pressed a player.</param>
    public void Show(
        IEnumerable<(Player Player, AuctionInterest Interest, int SecondsLeft)> auctions,
        Action<Player> open
    )
    {
        DestroyChildren();
        int longestSeconds = auctions.Select(auction => auction.SecondsLeft).DefaultIfEmpty().Max();
        // the first mark after the last auction is the end of the timeline
        marks = [.. allMarks.Where((_, i) => i < MinMarks || allMarks[i - 1].Seconds < longestSeconds)];
        foreach (var (player, interest, secondsLeft) in auctions.OrderByDescending(auction => auction.SecondsLeft))
        {
            var pin = Add(new Pin(interest, secondsLeft) { Name = player.Name, Pressed = () => open(player) });
            pin.Show(player);
        }
    }

    protected override void OnStart() => Run(CountDown);

    async Task CountDown()
    {
        while (true)
        {
            await Screen!.Time.RealSeconds(UpdateInterval);
            foreach (var pin in Children.OfType<Pin>())
                pin.SecondsLeft = Math.Max(0, pin.SecondsLeft - UpdateInterval);
            InvalidateLayout();
            Invalidate();
        }
    }

    /// <summary>
    /// Returns the x-coordinate of an auction that ends in the given number of seconds. The marks are equally far
    /// apart, although the time between them grows.
    /// </summary>
    float GetX(int secondsLeft)
    {
        float markDistance = (W - FaceSize) / marks.Length;
        float previousSeconds = 0;
        for (int i = 0; i < marks.Length; i++)
        {
            int markSeconds = marks[i].Seconds;
            if (secondsLeft <= markSeconds)
            {
                float partOfStep = (secondsLeft - previousSeconds) / (markSeconds - previousSeconds);
                return FaceSize / 2 + markDistance * (i + partOfStep);
            }
            previousSeconds = markSeconds;
        }
        return W - FaceSize / 2;
    }

    protected override SKSize Measure(float available) => new(available, LineY + 40);

    /// <summary>Places the players side by side. A player who would cover another is moved up.</summary>
    protected override void Arrange()
    {
        var freeFrom = new float[LevelCount]; // for each level, the right end of its last player
        foreach (var pin in Children.OfType<Pin>().OrderBy(pin => pin.SecondsLeft))
        {
            float left = GetX(pin.SecondsLeft) - FaceSize / 2;
            int freeLevel = Array.FindIndex(freeFrom, end => left >= end);
            int level = Math.Max(0, freeLevel); // if there is no space left, he covers another player
            freeFrom[level] = left + FaceSize + 4;
            float top = LineY - 18 - FaceSize - level * (FaceSize - 8);
            pin.Place(left, top, FaceSize, FaceSize);
        }
    }

    protected override void Draw(SKCanvas canvas)
    {
        var line = new SKRect(0, LineY - 4, W, LineY + 4);
        canvas.DrawBox(line, 4, Fill.Horizontal(Palette.Red, Palette.Orange, Palette.Blue, Palette.PanelTop));
        DrawMarks(canvas);
        foreach (var pin in Children.OfType<Pin>())
            DrawPinLine(canvas, pin);
    }

    /// <summary>Draws the marks with the remaining time below them.</summary>
    void DrawMarks(SKCanvas canvas)
    {
        const float TextY = LineY + 26;
        canvas.DrawText("Now", 0, TextY, TextStyles.SmallNote.WithColor(Palette.Red.Lighten(.35f)));
        foreach (var (name, seconds) in marks[..^1])
        {
            float x = GetX(seconds);
            var mark = new SKRect(x - 1.5f, LineY - 9, x + 1.5f, LineY + 9);
            canvas.DrawBox(mark, 1.5f, SKColors.White.WithOpacity(.7f));
            canvas.DrawText(name, x, TextY, TextStyles.SmallNote, .5f);
        }
    }

    /// <summary>Connects a player's picture with the end of his auction on the timeline.</summary>
    static void DrawPinLine(SKCanvas canvas, Pin pin)
    {
        var (_, color) = StyleOf(pin.Interest);
        float x = pin.X + FaceSize / 2;
        canvas.DrawLine(x, pin.Y + FaceSize, x, LineY, color.WithOpacity(.7f), 3);
        canvas.DrawDisc(x, LineY, 7, color);
    }

    sealed class Pin : Pressable
    {
        readonly PlayerPicture picture = new();

        public Pin(AuctionInterest interest, int secondsLeft)
        {
            Interest = interest;
            SecondsLeft = secondsLeft;
            Children = [picture];
        }

        public AuctionInterest Interest { get; }
        public int SecondsLeft { get; set; }

        public void Show(Player player) => picture.Show(player);

        protected override void DrawAboveChildren(SKCanvas canvas)
        {
            var (_, color) = StyleOf(Interest);
            canvas.DrawOutline(Bounds.Grown(2), 13, IsHovered ? SKColors.White : color, 4);
        }
    }
}
