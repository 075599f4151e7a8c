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
    (string Name, int Seconds)[] marks = allMarks[..4];

    public static (string Word, SKColor Color) StyleOf(AuctionInterest interest) =>
        interest switch
        {
            AuctionInterest.Leading => ("You lead", Palette.Lime),
            AuctionInterest.Outbid => ("Outbid", Palette.Red),
            AuctionInterest.Bookmarked => ("Bookmarked", Palette.Orange),
            _ => ("Your sale", Palette.Gold),
        };

    /// <param name="auctions">The players for sale, each with the number of seconds until the auction ends.</param>
    public void Show(IEnumerable<(Player Player, AuctionInterest Interest, int Left)> auctions, Action<Player> open)
    {
        DestroyChildren();
        int longest = auctions.Select(auction => auction.Left).DefaultIfEmpty().Max();
        marks = [.. allMarks.Where((mark, i) => i < 4 || allMarks[i - 1].Seconds < longest)];
        foreach (var (player, interest, left) in auctions.OrderByDescending(auction => auction.Left))
        {
            var pin = Add(new Pin(interest, left) { Name = player.Name, Pressed = () => open(player) });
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
    float XOf(int left)
    {
        float from = 0;
        float step = (W - FaceSize) / marks.Length;
        for (int i = 0; i < marks.Length; i++)
        {
            if (left <= marks[i].Seconds)
                return FaceSize / 2 + step * (i + (left - from) / (marks[i].Seconds - from));
            from = marks[i].Seconds;
        }
        return W - FaceSize / 2;
    }

    protected override SKSize Measure(float available) => new(available, LineY + 40);

    /// <summary>Places the players side by side. A player who would cover another is moved up.</summary>
    protected override void Arrange()
    {
        var ends = new float[LevelCount];
        foreach (var pin in Children.OfType<Pin>().OrderBy(pin => pin.SecondsLeft))
        {
            float x = XOf(pin.SecondsLeft);
            int level = Math.Max(0, Array.FindIndex(ends, end => x - FaceSize / 2 >= end));
            ends[level] = x + FaceSize / 2 + 4;
            pin.Place(x - FaceSize / 2, LineY - 18 - FaceSize - level * (FaceSize - 8), FaceSize, FaceSize);
        }
    }

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Box(
            new SKRect(0, LineY - 4, W, LineY + 4),
            4,
            Fill.Horizontal(Palette.Red, Palette.Orange, Palette.Blue, Palette.PanelTop)
        );
        foreach (var (name, seconds) in marks[..^1])
        {
            float x = XOf(seconds);
            canvas.Box(new SKRect(x - 1.5f, LineY - 9, x + 1.5f, LineY + 9), 1.5f, SKColors.White.Opacity(.7f));
            canvas.Text(name, x, LineY + 26, TextStyles.SmallNote, .5f);
        }
        canvas.Text("Now", 0, LineY + 26, TextStyles.SmallNote.In(Palette.Red.Lighter(.35f)));
        foreach (var pin in Children.OfType<Pin>())
        {
            var (_, color) = StyleOf(pin.Interest);
            float x = pin.X + FaceSize / 2;
            canvas.Line(x, pin.Y + FaceSize, x, LineY, color.Opacity(.7f), 3);
            canvas.Disc(x, LineY, 7, color);
        }
    }

    sealed class Pin : Pressable
    {
        readonly PlayerPicture picture = new();

        public Pin(AuctionInterest interest, int left)
        {
            Interest = interest;
            SecondsLeft = left;
            Children = [picture];
        }

        public AuctionInterest Interest { get; }
        public int SecondsLeft { get; set; }

        public void Show(Player player) => picture.Show(player);

        protected override void DrawAboveChildren(SKCanvas canvas)
        {
            var (_, color) = StyleOf(Interest);
            canvas.Outline(Box.Grown(2), 13, IsHovered ? SKColors.White : color, 4);
        }
    }
}
