namespace Vantrel.Game;

/// <summary>Shows the player for sale whom the assistant recommends.</summary>
public sealed class PlayerTipPanel : PressableArea
{
    const float PanelHeight = 212;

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
    readonly Label details = new("", TextStyles.Note.In(Palette.Text));
    readonly ConditionView condition = new();
    readonly TraitStrip traits = new(28) { Gap = Space.Tiny };
    readonly PriceTag price = new();

    public PlayerTipPanel()
    {
        Corner = Space.Corner;
        Add(
            new Panel
            {
                Tone = Tone.Gold,
                Padding = 0,
                Background = DrawLight,
                Children =
                [
                    new Node
                    {
                        Height = PanelHeight,
                        Clips = true,
                        ClipCorner = Space.Corner,
                        Children =
                        [
                            picture,
                            new DrawnNode(
                                (canvas, r) => AssistantPicture.DrawBust(canvas, r.Left, r.Top, r.Width, Mood.Pointing)
                            )
                            {
                                Width = 96,
                                Height = 96,
                                Anchor = new(1, 0),
                                Shift = new(-12, 8),
                                IsCached = true,
                            },
                            new Column
                            {
                                Padding = new Inset(Space.Medium + 4, Space.Medium),
                                Width = 390,
                                Gap = Space.Tiny,
                                Children =
                                [
                                    new Label("Vessi's tip", TextStyles.Label.In(Palette.GoldLight)),
                                    new Row { Gap = Space.Small, Children = [flag, name] },
                                    new Row
                                    {
                                        Gap = Space.Small,
                                        Grow = 1,
                                        Children = [discipline, stars, condition, traits],
                                    },
                                    details,
                                ],
                            },
                            new Column
                            {
                                Anchor = new(1, 1),
                                Shift = new(-Space.Medium, -Space.Medium),
                                Gap = Space.Tiny,
                                Align = Align.End,
                                Children = [price.State, price],
                            },
                        ],
                    },
                ],
            }
        );
    }

    public void Show(PlayerAuction transfer, Action ended)
    {
        var player = transfer.Player;
        picture.Show(player);
        name.Text = player.GetDisplayName();
        stars.Text = $"{player.StarsFor(player.MainDiscipline()):0.#}";
        (discipline.Icon, _, _) = player.MainDiscipline().Style();
        flag.Source = player.FlagSprite();
        details.Text = player.StylesAndAge();
        condition.Show(player);
        traits.Show(player);
        price.Show(transfer, ended);
        // the panel is a tip, so the label needn't say that the manager could use the player
        price.State.Active = transfer.IsOutbid || transfer.IsManagerLeading;
    }

    static void DrawLight(SKCanvas canvas, SKRect r)
    {
        const float X = 408;
        for (int i = 0; i < 14; i++)
            using (canvas.Transform(X, 110, turn: i * 360 / 14f))
                canvas.Shape("M0,0 L-60,-560 L60,-560 Z", SKColors.White.Opacity(.08f));
        canvas.Disc(X, 110, 190, Fill.Radial(Palette.GoldLight.Opacity(.8f), Palette.GoldLight.Opacity(0)));
        canvas.Oval(X, PanelHeight - 12, 92, 14, Palette.Bronze.Darker(.4f).Opacity(.5f));
    }
}
