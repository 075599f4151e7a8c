/*
 * Builds a gold panel that presents one player auction, with a drawn assistant in the corner. The
 * constructor assembles the whole tree of nodes once, with empty texts, and Show then fills those
 * same nodes from a PlayerAuction, so it has to run before there is a player to see. DrawLight
 * paints the backdrop in fixed coordinates, which have to match the place of the picture.
 */
namespace Vantrel.Game;

/// <summary>Shows the player for sale whom the assistant recommends.</summary>
public sealed class PlayerTipPanel : PressableArea
{
    const float PanelHeight = 212;

    /// <summary>
    /// Taller than PanelHeight (224 against 212), so part of it falls outside the contents node and
    /// is clipped.
    /// </summary>
    readonly PlayerPicture picture = new(isFullLength: true)
    {
        Width = 230,
        Height = 224,
        Anchor = new(1, 1),
        Shift = new(-150, -12),
    };
    readonly Label name = new("", TextStyles.Title) { Shadow = true, Grow = 1 };
    readonly Label stars = new("", TextStyles.BigScore) { Shadow = true };
    readonly IconView discipline = new(Icon.Cricket, Palette.Text, 36);
    readonly Picture flag = new("", 34);
    readonly Label details = new("", TextStyles.Note.WithColor(Palette.Text));
    readonly ConditionView condition = new();
    readonly TraitStrip traits = new(28) { Gap = Space.Tiny };
    readonly PriceTag price = new();

    public PlayerTipPanel()
    {
        Corner = Space.Corner;
        // The drawing depends on nothing but its area, so it can be cached, unlike the nodes that
        // Show changes.
        var assistant = new DrawnNode(DrawAssistant)
        {
            Width = 96,
            Height = 96,
            Anchor = new(1, 0),
            Shift = new(-12, 8),
            IsCached = true,
        };
        var abilities = new Row
        {
            Gap = Space.Small,
            Grow = 1,
            Children = [discipline, stars, condition, traits],
        };
        var texts = new Column
        {
            Padding = new Inset(Space.Medium + 4, Space.Medium),
            Width = 390,
            Gap = Space.Tiny,
            Children =
            [
                new Label("Vessi's tip", TextStyles.Label.WithColor(Palette.GoldLight)),
                new Row { Gap = Space.Small, Children = [flag, name] },
                abilities,
                details,
            ],
        };
        // The state belongs to the price tag but is laid out here as a node of its own, which lets
        // Show hide it and keep the price.
        var auction = new Column
        {
            Anchor = new(1, 1),
            Shift = new(-Space.Medium, -Space.Medium),
            Gap = Space.Tiny,
            Align = Align.End,
            Children = [price.State, price],
        };
        var contents = new Node
        {
            Height = PanelHeight,
            Clips = true,
            ClipCorner = Space.Corner,
            Children = [picture, assistant, texts, auction],
        };
        Add(
            new Panel
            {
                Tone = Tone.Gold,
                Padding = 0,
                Background = DrawLight,
                Children = [contents],
            }
        );
    }

    /// <summary>
    /// Hands the ended callback to the price tag and doesn't call it itself.
    /// </summary>
    public void Show(PlayerAuction transfer, Action ended)
    {
        var player = transfer.Player;
        picture.Show(player);
        name.Text = player.GetDisplayName();
        // Shows at most one decimal: 3.5 keeps its half, and 4.0 becomes 4.
        stars.Text = $"{player.StarsFor(player.GetMainDiscipline()):0.#}";
        (discipline.Icon, _, _) = player.GetMainDiscipline().GetStyle();
        flag.Source = player.GetFlagSprite();
        details.Text = player.DescribeStylesAndAge();
        condition.Show(player);
        traits.Show(player);
        price.Show(transfer, ended);
        // the panel is a tip, so the label needn't say that the manager could use the player
        price.State.Active = transfer.IsOutbid || transfer.IsManagerLeading;
    }

    static void DrawAssistant(SKCanvas canvas, SKRect area) =>
        AssistantPicture.DrawBust(canvas, area.Left, area.Top, area.Width, Mood.Pointing);

    /// <summary>Draws rays of light behind the player, and his shadow.</summary>
    static void DrawLight(SKCanvas canvas, SKRect area)
    {
        const int RayCount = 14;
        const string Ray = "M0,0 L-60,-560 L60,-560 Z";
        const float PlayerX = 408;
        const float LightY = 110;
        // At 200, twelve units above the lower edge. The picture is shifted up by the same 12, so
        // change both together to keep the shadow at the player's feet.
        const float GroundY = PanelHeight - 12;

        // The rays are 360 / 14, or about 25.7, degrees apart. Each pass disposes its transform,
        // so the turns don't add up.
        for (int i = 0; i < RayCount; i++)
            using (canvas.Transform(PlayerX, LightY, turn: i * 360f / RayCount))
                canvas.DrawShape(Ray, SKColors.White.WithOpacity(.08f));

        var glow = Fill.Radial(Palette.GoldLight.WithOpacity(.8f), Palette.GoldLight.WithOpacity(0));
        canvas.DrawDisc(PlayerX, LightY, 190, glow);

        var shadow = Palette.Bronze.Darken(.4f).WithOpacity(.5f);
        canvas.DrawOval(PlayerX, GroundY, 92, 14, shadow);
    }
}
