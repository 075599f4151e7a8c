/*
 * Celebrates a new level with a badge, a change of titles, newly opened features and the progress
 * to the next level. The animated nodes are fields because Parts lays them out and OnStart moves
 * them afterwards, with delays that all count from the start. Parts leaves out the features if
 * there are none, and the progress panel if no points are left to gain. Celebration supplies the
 * frame, the confetti and the button that closes it.
 */
namespace Vantrel.Game;

/// <summary>The manager has reached a new level: its badge, his new title, and what opens to him.</summary>
sealed class LevelUpPopup(LevelUpPopupData data, CurrentUserData manager) : Celebration("Level up!", "Great!", Icon.ThumbUp)
{
    const int MostItems = 4;
    const float BadgeAt = .25f, TitleAt = 1.1f, ItemsAt = 1.6f, Between = .15f;

    readonly Node badge = new Badge(data.manager_level) { Grow = 1 };
    readonly ShinyText former = Title(data.manager_level - 1), present = Title(data.manager_level);
    readonly Panel[] items = [.. data.items_unlocked.Take(MostItems).Select(Item)];
    readonly Bar way = new(0, Palette.Gold);

    static ShinyText Title(int level)
    {
        var color = Palette.hexToColor(AppHelper.getPrimarySkillColor(AppHelper.getPrimarySkillName(level + 1)));
        return new(AppHelper.getManagerLevelName(level) + " Manager", Letter.BigTitle.Sized(56), Fill.Down(SKColors.White, color.Lighter(.45f)), Palette.Night);
    }

    static Panel Item(StringKeyValPair feature) => new()
    {
        Child = new Row
        {
            Gap = Space.Medium,
            Children =
            [
                new Picture(AppHelper.imageFilePathForLevelUpPopup(feature.key), 72),
                new Column
                {
                    Grow = 1,
                    Gap = 2,
                    Children =
                    [
                        new Label(feature.key == "PlayNow" ? "F5 Matches" : feature.key, Letter.Name),
                        new Paragraph(feature.value, Letter.Note) { Lines = 3 },
                    ],
                },
            ],
        },
    };

    protected override Node Centerpiece => badge;

    protected override Node[] Parts()
    {
        var parts = new List<Node> { badge, new Node { Height = 70, Children = [former, present] } };
        if (items.Length > 0) parts.AddRange([new Heading("Now open to you"), .. items]);
        if (manager.points_for_next_mrp_level > 0) parts.Add(NextLevel());
        return [.. parts];
    }

    Panel NextLevel() => new()
    {
        Child = new Row
        {
            Gap = Space.Medium,
            Children =
            [
                new Drawn((canvas, r) => Amount.Paint(canvas, Currency.Reputation, r.MidX, r.MidY, 56)) { Width = 60, Height = 62 },
                new Column
                {
                    Grow = 1,
                    Gap = Space.Small,
                    Children = [new Label($"{AppHelper.formatNumber(manager.points_for_next_mrp_level)} points to level {manager.manager_level + 1}", Letter.Name), way],
                },
            ],
        },
    };

    protected override void OnStart()
    {
        base.OnStart();
        SpringUp(badge, BadgeAt);
        Run(async () =>
        {
            // The burst needs the badge's place on the screen, so that is read only now, at .45 s,
            // while the badge is still springing up.
            await Screen!.Time.RealSeconds(BadgeAt + .2);
            var middle = badge.OnScreen;
            Paper.Burst(new(middle.MidX, middle.MidY), 70, 900, size: 24);
        });
        // The former title sinks and fades from .9 s and is invisible at 1.2 s; the present one
        // starts at 1.1 s in the same place, so the two cross for .1 s.
        former.MoveTo(new SKPoint(0, 40), .4f, Ease.In, TitleAt - .2f);
        former.FadeTo(0, .3f, delay: TitleAt - .2f);
        (present.Alpha, present.Scale) = (0, 1.7f);
        present.FadeTo(1, .2f, delay: TitleAt);
        present.ScaleTo(1, .4f, Ease.Back, TitleAt);
        // Four items, the most there can be, start at 1.6, 1.75, 1.9 and 2.05 s.
        for (int i = 0; i < items.Length; i++) SpringUp(items[i], ItemsAt + i * Between);
        // The percentage becomes a share of the bar: 40 fills it to .4, within .8 s from the
        // moment the first item appears.
        this.Change("Way", 0, manager.percentage_for_next_mrp_level / 100f, .8f, part => way.Value = part, delay: ItemsAt);
    }

    /// <summary>Three steps make a rank; those that are gone are lit.</summary>
    sealed class Badge(int level) : Node
    {
        const float Largest = 540, Apart = 44, Steps = 54;

        protected override void Draw(SKCanvas canvas)
        {
            var (rank, step) = LevelBadge.Of(level);
            // The height left above the steps decides the size, up to Largest: H = 354 gives (354
            // - 54) * 1.4 = 420. The steps' middle line, low, moves down as the badge grows.
            float size = Math.Min(Largest, (H - Steps) * 1.4f), low = H / 2 + size * .32f + Steps / 2;
            LevelBadge.Draw(canvas, W / 2, H / 2 - Steps / 2, size, rank, $"{level}");
            canvas.Box(SKRect.Create(W / 2 - 1.8f * Apart, low - Steps / 2, 3.6f * Apart, Steps), Steps / 2, Palette.Night.Faint(.6f));
            // i - 1 puts the three chevrons at -44, 0 and 44 from the middle; with step 2, the
            // first two are lime and the third is pale.
            for (int i = 0; i < 3; i++)
                canvas.Icon(Icon.ChevronDoubleUp, W / 2 + (i - 1) * Apart, low, 44, i < step ? Palette.Lime : Palette.Off.Faint(.6f));
        }
    }
}
