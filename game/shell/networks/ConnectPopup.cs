namespace Vantrel.Game;

/// <summary>
/// Offers to connect the manager's club to an account on another network, so that they can log in from any machine.
/// </summary>
public sealed class ConnectPopup : PopupView
{
    const float SceneHeight = 350;
    const float CrestSize = 150;

    readonly string message;
    readonly string crest;
    readonly IReadOnlyList<Network> networks;

    /// <summary>The buttons that connect the club, one for each network.</summary>
    public IReadOnlyList<Button> ConnectButtons { get; }

    /// <summary>Offers an alternative to connecting the club. Hidden if there is none.</summary>
    public Button OtherButton { get; }

    /// <param name="crest">The address of the club's crest.</param>
    /// <param name="other">The text of <see cref="OtherButton"/>. Empty if there is no alternative.</param>
    public ConnectPopup(string message, string crest, IReadOnlyList<Network> networks, string other)
    {
        this.message = message;
        this.crest = crest;
        this.networks = networks;
        ConnectButtons = [.. networks.Select(network => network.CreateButton("Connect with"))];
        OtherButton = new(other, ButtonKind.Secondary) { Active = other != "" };
    }

    protected override Node Build()
    {
        var clubCrest = new Row { Justify = .5f, Children = [new ClubCrest(crest, CrestSize)] };
        var picture = new GroundPanel
        {
            Height = SceneHeight,
            PicturePosition = .5f,
            Background = DrawChains,
            Children = [new Spacer(), clubCrest],
        };
        var text = new Paragraph(message, TextStyles.Body.WithColor(Palette.Muted)) { Align = .5f, MaxLines = 5 };
        var buttons = new Column { Gap = Space.Medium, Children = [.. ConnectButtons, OtherButton] };
        return new Sheet("Keep your club safe", CloseButton, picture, text, buttons) { FitsContents = true };
    }

    /// <summary>Draws the icons of the networks, with a chain from each icon to the club's crest.</summary>
    void DrawChains(SKCanvas canvas, SKRect r)
    {
        const float GlowRadius = 260;
        const float IconDistance = 220;
        float iconY = r.Top + 72;
        float firstIconX = r.MidX - (networks.Count - 1) / 2f * IconDistance;
        var crestCenter = new SKPoint(r.MidX, r.Bottom - CrestSize * .7f);
        var glow = Fill.Radial(Palette.GoldLight.WithOpacity(.4f), Palette.GoldLight.WithOpacity(0));

        canvas.DrawDisc(r.MidX, r.MidY, GlowRadius, glow);
        foreach (var (i, network) in networks.Index())
        {
            var iconCenter = new SKPoint(firstIconX + i * IconDistance, iconY);
            DrawChain(canvas, iconCenter, crestCenter);
            DrawIcon(canvas, iconCenter.X, iconCenter.Y, network);
        }
    }

    static void DrawChain(SKCanvas canvas, SKPoint from, SKPoint to)
    {
        const float LinkLength = 30;
        const float LinkWidth = 16;
        const float MetalWidth = 5;
        // the links overlap, since each is hooked into the next
        const float LinkDistance = LinkLength * .72f;
        var offset = to - from;
        float angle = MathF.Atan2(offset.Y, offset.X) * 180 / MathF.PI;
        var gold = Fill.Vertical(Palette.GoldLight, Palette.GoldDeep);

        using var _ = canvas.Transform(from.X, from.Y, turn: angle);
        for (float x = 0; x < offset.Length; x += LinkDistance)
        {
            var link = SKRect.Create(x, -LinkWidth / 2, LinkLength, LinkWidth);
            canvas.DrawOutline(link, LinkWidth / 2, gold, MetalWidth);
        }
    }

    static void DrawIcon(SKCanvas canvas, float x, float y, Network network)
    {
        const float Size = 92;
        canvas.DrawBlurredOval(x, y + 6, Size / 2, Size / 2, Palette.Night.WithOpacity(.5f), 8);
        canvas.DrawDisc(x, y, Size / 2, Fill.Vertical(network.Color.Lighten(.15f), network.Color.Darken(.08f)));
        canvas.DrawRing(x, y, Size / 2, Palette.GoldLight, 5);
        canvas.DrawIcon(network.Icon, x, y, Size * .62f, Button.TextColorOn(network.Color));
    }
}
