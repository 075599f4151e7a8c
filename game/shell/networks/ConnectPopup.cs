namespace Vantrel.Game;

/// <summary>Offers to connect the manager's club to an account on another network, so that they can log in from any machine.</summary>
public sealed class ConnectPopup : PopupView
{
    const float High = 350, Crest = 150;

    readonly string words, crest;
    readonly IReadOnlyList<Network> networks;

    /// <summary>The buttons that connect the club, one for each network.</summary>
    public IReadOnlyList<Button> Ways { get; }

    /// <summary>An alternative to connecting the club.</summary>
    public Button Other { get; }

    /// <param name="crest">The address of the club's crest.</param>
    /// <param name="other">The text of <see cref="Other"/>. Empty if there is no alternative.</param>
    public ConnectPopup(string words, string crest, IReadOnlyList<Network> networks, string other)
    {
        (this.words, this.crest, this.networks) = (words, crest, networks);
        Ways = [.. networks.Select(network => network.Button("Connect with"))];
        Other = new(other, ButtonKind.Secondary) { Active = other != "" };
    }

    protected override Node Build() => new Sheet(
        "Keep your club safe", CloseButton,
        new GroundPanel
        {
            Height = High, View = .5f, Scene = DrawChains,
            Children = [new Spacer(), new Row { Along = .5f, Children = [new ClubCrest(crest, Crest)] }],
        },
        new Paragraph(words, Letter.Body.In(Palette.Quiet)) { Align = .5f, Lines = 5 },
        new Column { Gap = Space.Medium, Children = [.. Ways, Other] }) { Low = true };

    /// <summary>Draws the club's crest, hanging on a chain from the sign of each network.</summary>
    void DrawChains(SKCanvas canvas, SKRect r)
    {
        const float Apart = 220, Sign = 92;
        var club = new SKPoint(r.MidX, r.Bottom - Crest * .7f);
        canvas.Disc(r.MidX, r.MidY, 260, Fill.Glow(Palette.GoldLight.Faint(.4f), Palette.GoldLight.Faint(0)));
        foreach (var (i, network) in networks.Index())
        {
            var sign = new SKPoint(r.MidX + (i - (networks.Count - 1) / 2f) * Apart, r.Top + 72);
            DrawChain(canvas, sign, club);
            canvas.SoftOval(sign.X, sign.Y + 6, Sign / 2, Sign / 2, Palette.Night.Faint(.5f), 8);
            canvas.Disc(sign.X, sign.Y, Sign / 2, Fill.Down(network.Color.Lighter(.15f), network.Color.Darker(.08f)));
            canvas.Circle(sign.X, sign.Y, Sign / 2, Palette.GoldLight, 5);
            canvas.Icon(network.Icon, sign.X, sign.Y, Sign * .62f, Button.InkOn(network.Color));
        }
    }

    static void DrawChain(SKCanvas canvas, SKPoint from, SKPoint to)
    {
        const float Long = 30, Wide = 16;
        var way = to - from;
        using var _ = canvas.At(from.X, from.Y, turn: MathF.Atan2(way.Y, way.X) * 180 / MathF.PI);
        for (float at = 0; at < way.Length; at += Long * .72f)
            canvas.Outline(SKRect.Create(at, -Wide / 2, Long, Wide), Wide / 2, Fill.Down(Palette.GoldLight, Palette.GoldDeep), 5);
    }
}
