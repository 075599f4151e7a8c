namespace Vantrel.Game;

/// <summary>
/// Offers to connect the manager's club to an account on another network, so that they can log in from any machine.
/// </summary>
public sealed class ConnectPopup : PopupView
{
    const float SceneHeight = 350;
    const float CrestSize = 150;

    readonly string message,
        crest;
    readonly IReadOnlyList<Network> networks;

    /// <summary>The buttons that connect the club, one for each network.</summary>
    public IReadOnlyList<Button> ConnectButtons { get; }

    /// <summary>Offers an alternative to connecting the club. Hidden if there is none.</summary>
    public Button OtherButton { get; }

    /// <param name="crest">The address of the club's crest.</param>
    /// <param name="other">The text of <see cref="OtherButton"/>. Empty if there is no alternative.</param>
    public ConnectPopup(string words, string crest, IReadOnlyList<Network> networks, string other)
    {
        this.message = words;
        this.crest = crest;
        this.networks = networks;
        ConnectButtons = [.. networks.Select(network => network.Button("Connect with"))];
        OtherButton = new(other, ButtonKind.Secondary) { Active = other != "" };
    }

    protected override Node Build() =>
        new Sheet(
            "Keep your club safe",
            CloseButton,
            new GroundPanel
            {
                Height = SceneHeight,
                PicturePosition = .5f,
                Background = DrawChains,
                Children = [new Spacer(), new Row { Justify = .5f, Children = [new ClubCrest(crest, CrestSize)] }],
            },
            new Paragraph(message, TextStyles.Body.In(Palette.Muted)) { Align = .5f, MaxLines = 5 },
            new Column { Gap = Space.Medium, Children = [.. ConnectButtons, OtherButton] }
        )
        {
            FitsContents = true,
        };

    /// <summary>Draws the icons of the networks, with a chain from each icon to the club's crest.</summary>
    void DrawChains(SKCanvas canvas, SKRect r)
    {
        const float SignDistance = 220;
        const float SignSize = 92;
        var club = new SKPoint(r.MidX, r.Bottom - CrestSize * .7f);
        canvas.Disc(r.MidX, r.MidY, 260, Fill.Radial(Palette.GoldLight.Opacity(.4f), Palette.GoldLight.Opacity(0)));
        foreach (var (i, network) in networks.Index())
        {
            var sign = new SKPoint(r.MidX + (i - (networks.Count - 1) / 2f) * SignDistance, r.Top + 72);
            DrawChain(canvas, sign, club);
            canvas.BlurredOval(sign.X, sign.Y + 6, SignSize / 2, SignSize / 2, Palette.Night.Opacity(.5f), 8);
            canvas.Disc(
                sign.X,
                sign.Y,
                SignSize / 2,
                Fill.Vertical(network.Color.Lighter(.15f), network.Color.Darker(.08f))
            );
            canvas.Circle(sign.X, sign.Y, SignSize / 2, Palette.GoldLight, 5);
            canvas.Icon(network.Icon, sign.X, sign.Y, SignSize * .62f, Button.TextColorOn(network.Color));
        }
    }

    static void DrawChain(SKCanvas canvas, SKPoint from, SKPoint to)
    {
        const float LinkLength = 30;
        const float LinkWidth = 16;
        var offset = to - from;
        using var _ = canvas.Transform(from.X, from.Y, turn: MathF.Atan2(offset.Y, offset.X) * 180 / MathF.PI);
        for (float at = 0; at < offset.Length; at += LinkLength * .72f)
            canvas.Outline(
                SKRect.Create(at, -LinkWidth / 2, LinkLength, LinkWidth),
                LinkWidth / 2,
                Fill.Vertical(Palette.GoldLight, Palette.GoldDeep),
                5
            );
    }
}
