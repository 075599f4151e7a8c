/*
 * Lays out a picture of Glintcoins above four tiles, each for one way to earn them. Only the tile
 * for the clip depends on the server: Show sets its subtitle and opacity, while the others have
 * fixed subtitles. What a press does is left to the controller.
 */
namespace Vantrel.Game;

public sealed class FreeGlintcoinsView : LoadedPopup
{
    public readonly MenuTile Clip = new("Watch our sponsor", Icon.PlayCircle, Palette.Violet);
    public readonly MenuTile Week = new("Come back every day", Icon.CalendarCheck, Palette.Green)
    {
        Subtitle = "The seventh day in a row pays best",
    };
    public readonly MenuTile Achievements = new("Achievements", Icon.Medal, Palette.GoldDeep)
    {
        Subtitle = "Each level earns Glintcoins",
    };
    public readonly MenuTile Invite = new("Make friends", Icon.AccountPlus, Palette.Blue)
    {
        Subtitle = "The first few earn you Glintcoins",
    };

    public readonly IconButton HelpButton = new(Icon.InformationVariant, 52)
    {
        Name = nameof(HelpButton),
        TouchMargin = Space.Small,
    };

    public FreeGlintcoinsView()
        : base("Free Glintcoins")
    {
        FitsContents = true;
        HeaderExtra = HelpButton;
    }

    public override bool ReturnsWithPage => true;

    protected override Node BuildContents()
    {
        var picture = new DrawnNode(
            (canvas, area) => GlintcoinHeap.Draw(canvas, area.MidX, area.Bottom - 10, area.Height, 3)
        )
        {
            Height = 210,
            IsCached = true,
            Bleed = Space.Large,
        };
        return new Column { Gap = Space.Medium, Children = [picture, Clip, Week, Achievements, Invite] };
    }

    /// <summary>
    /// Runs after every load, so both branches set the opacity as well as the subtitle. Otherwise a
    /// tile that was dimmed once would stay dim when a clip is available again.
    /// </summary>
    public void Show(FreeGlintcoinsData data)
    {
        if (data.CanWatchVideo)
        {
            Clip.Alpha = 1;
            Clip.Subtitle = $"{Quantity.Of(data.GlintcoinsPerVideo, "Glintcoin")} for a short clip";
        }
        else
        {
            // The tile is dimmed but keeps its action: a press then shows the same reason as a
            // toast.
            Clip.Alpha = .5f;
            Clip.Subtitle = data.WhyNoVideo;
        }
    }
}
