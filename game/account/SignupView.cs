namespace Vantrel.Game;

/// <summary>The first form: the club that is being founded stands above the choices and changes with them.</summary>
public sealed class SignupView : View
{
    const float Tile = 136;
    const int LongestUserName = 20, LongestTeamName = 25;

    public readonly TopBar Bar = new("Found your club", "You can change all of this later");
    public readonly IconButton MusicButton = new(Icon.VolumeHigh);
    public readonly ClubPreview Preview = new() { Grow = 1 };
    public readonly Field UserName = new("Manager", Icon.Account) { Limit = LongestUserName };
    public readonly Field TeamName = new("Club name", Icon.ShieldHalfFull) { Limit = LongestTeamName, Grow = 1 };
    public readonly IconButton SuggestTeamName = new(Icon.DiceMultiple, Space.Field);
    public readonly ChoiceField SelectCountry = new("Country", Icon.Earth) { Grow = 1 }, SelectState = new("Region", Icon.MapMarker) { Grow = 1 };
    public readonly Choices Logos = new(Crest.Count, Tile, DrawLogo) { ToEdges = true };
    public readonly Choices Jerseys = new(Jersey.Kits.Length, Tile, DrawJersey) { ToEdges = true };
    public readonly Link AllLogos = new($"All {Crest.Count}"), AllJerseys = new($"All {Jersey.Kits.Length}");
    public readonly Button NextButton = new("Found the club") { Icon = Icon.Flag, Height = Space.MainButton, Grow = 1 };

    public readonly Signature SignText = new() { Height = Space.MainButton, Grow = 1, Active = false };

    public static void DrawLogo(SKCanvas canvas, int number, SKRect r) => Crest.Draw(canvas, r.MidX, r.MidY, r.Height * .78f, number);

    public static void DrawJersey(SKCanvas canvas, int number, SKRect r) => Jersey.Kits[number].Draw(canvas, r.MidX, r.MidY, r.Height * .82f);

    protected override Node Build()
    {
        Bar.Add(MusicButton);
        return Look.Page.Of(
            Bar,
            Look.Page.Foot(NextButton, SignText),
            Preview,
            UserName,
            new Row { Gap = Space.Small, Cross = Cross.Start, Children = [TeamName, SuggestTeamName] },
            new Row { Gap = Space.Medium, Children = [SelectCountry, SelectState] },
            new Column { Children = [Line("Crest", AllLogos), Logos, Line("Jersey", AllJerseys), Jerseys] });
    }

    static Row Line(string title, Node aside) => new() { Children = [new Heading(title) { Grow = 1 }, aside] };
}

/// <summary>A club as it will look: crest and jersey before its ground.</summary>
public sealed class ClubPreview : View
{
    readonly Thing logo = new((canvas, number, r) => Crest.Draw(canvas, r.MidX, r.MidY, r.Height, number));
    readonly Thing jersey = new((canvas, number, r) => Look.Jersey.Kits[number].Draw(canvas, r.MidX, r.MidY, r.Height * 1.06f, "1"));
    readonly Label name = new("", Letter.Score with { Capitals = true }) { Align = .5f, Shadow = true };
    readonly Label home = new("", Letter.Note.In(Palette.Text)) { Align = .5f };

    public int Logo { set => logo.Show(value); }
    public int Jersey { set => jersey.Show(value); }
    public string TeamName { set => name.Text = value; }
    public string Home { set => home.Text = value; }

    protected override Node Build() => new GroundPanel
    {
        View = .36f,
        Padding = Space.Medium,
        Gap = 2,
        Children = [new Row { Grow = 1, Gap = Space.Large, Cross = Cross.Stretch, Along = .5f, Children = [logo, jersey] }, name, home],
    };

    /// <summary>What has been chosen jumps into the picture.</summary>
    sealed class Thing(Action<SKCanvas, int, SKRect> draw) : Node
    {
        int number = -1;

        public void Show(int number)
        {
            if (this.number == number) return;
            this.number = number;
            Invalidate();
            Scale = .8f;
            this.ScaleTo(1, .3f, Ease.Back);
        }

        protected override SKSize Measure(float available) => new(200, 0);

        protected override void Draw(SKCanvas canvas)
        {
            if (number >= 0) draw(canvas, number, Box);
        }
    }
}

/// <summary>Where the manager signs for his club.</summary>
public sealed class Signature : Node
{
    static readonly TextStyle hand = Letter.BigTitle with { Capitals = false };

    public string Text { get; set { field = value; Invalidate(); } } = "";

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Text("Signed", W / 2, H - 14, Letter.Label, .5f);
        canvas.Box(new SKRect(W * .15f, H - 32, W * .85f, H - 30), 1, Palette.Quiet.Faint(.5f));
        var (shown, style) = Texts.Fit(Text, hand, W * .7f);
        canvas.Text(shown, W / 2, H - 60, style, .5f);
    }
}
