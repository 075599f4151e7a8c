namespace Vantrel.Game;

/// <summary>A newspaper page that celebrates a manager who can now log in to their club from any machine.</summary>
public sealed class NewspaperPopup(CurrentUserData manager) : PopupView
{
    const float PictureHeight = 330;
    const float SmallPrintHeight = 120;

    protected override Node Build() =>
        new Column
        {
            Gap = Space.Medium,
            Children =
            [
                new Page(manager),
                new Button("Great!")
                {
                    Icon = Icon.ThumbUp,
                    Height = Space.MainButton,
                    Pressed = ClosePopup,
                },
            ],
        };

    protected override void OnStart()
    {
        base.OnStart();
        Newspaper.AnimateIn(Content);
    }

    sealed class Page : Column
    {
        readonly string club;

        public Page(CurrentUserData manager)
        {
            club = manager.TeamName;
            IsCached = true;
            Bleed = Space.Large;
            Gap = Space.Medium;
            Padding = new Inset(
                28,
                Newspaper.HeaderHeight(Screen.PageWidth - 2 * Space.Edge) + 14,
                28,
                SmallPrintHeight
            );
            Children =
            [
                new Paragraph($"{manager.UserName} is here to stay", TextStyles.Name.Sized(42).In(Palette.Ink))
                {
                    MaxLines = 3,
                },
                new DrawnNode(DrawPlayers) { Height = PictureHeight },
                new Paragraph(
                    $"“From now on, I can run my club from any device,” says the manager of {club}. The fans sang late into the night.",
                    TextStyles.Body.Sized(24).In(Palette.Ink)
                )
                {
                    MaxLines = 5,
                },
            ];
        }

        void DrawPlayers(SKCanvas canvas, SKRect r)
        {
            using var inside = canvas.ClipTo(r, 4);
            Arena.Draw(
                canvas,
                SKRect.Create(r.Left, r.Bottom - r.Width * 1.25f, r.Width, r.Width * 16 / 9),
                floodlit: false,
                pitch: false
            );
            var shirt = this.OwnShirt();
            foreach (
                var (side, number, pose) in new[]
                {
                    (-1, 3, Pose.BatOnShoulder),
                    (1, 5, Pose.Drive),
                    (0, 1, Pose.RaiseBat),
                }
            )
                Athlete.Draw(
                    canvas,
                    r.MidX + side * 170,
                    r.Bottom - 14,
                    side == 0 ? 245 : 225,
                    shirt.Appearance(number),
                    pose
                );
        }

        protected override void Draw(SKCanvas canvas)
        {
            Newspaper.DrawSheet(canvas, Box);
            Newspaper.DrawHeader(canvas, Box, Newspaper.NameOf(club), "Special edition");
            Newspaper.DrawColumns(canvas, new SKRect(28, H - SmallPrintHeight + 20, W - 28, H - 24), 4);
        }
    }
}
