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
                Newspaper.GetHeaderHeight(Screen.PageWidth - 2 * Space.Edge) + 14,
                28,
                SmallPrintHeight
            );
            Children =
            [
                new Paragraph(
                    $"{manager.UserName} is here to stay",
                    TextStyles.Name.WithSize(42).WithColor(Palette.Ink)
                )
                {
                    MaxLines = 3,
                },
                new DrawnNode(DrawPlayers) { Height = PictureHeight },
                new Paragraph(
                    $"“From now on, I can run my club from any device,” says the manager of {club}. The fans sang late into the night.",
                    TextStyles.Body.WithSize(24).WithColor(Palette.Ink)
                )
                {
                    MaxLines = 5,
                },
            ];
        }

        void DrawPlayers(SKCanvas canvas, SKRect r)
        {
            using var inside = canvas.ClipTo(r, 4);
            var ground = SKRect.Create(r.Left, r.Bottom - r.Width * 1.25f, r.Width, r.Width * 16 / 9);
            Arena.Draw(canvas, ground, floodlit: false, pitch: false);
            var shirt = this.GetOwnShirt();
            float feetY = r.Bottom - 14;
            Athlete.Draw(canvas, r.MidX - 170, feetY, 225, shirt.CreateAppearance(3), Pose.BatOnShoulder);
            Athlete.Draw(canvas, r.MidX + 170, feetY, 225, shirt.CreateAppearance(5), Pose.Drive);
            Athlete.Draw(canvas, r.MidX, feetY, 245, shirt.CreateAppearance(1), Pose.RaiseBat);
        }

        protected override void Draw(SKCanvas canvas)
        {
            Newspaper.DrawSheet(canvas, Bounds);
            Newspaper.DrawHeader(canvas, Bounds, Newspaper.NameOf(club), "Special edition");
            Newspaper.DrawColumns(canvas, new SKRect(28, H - SmallPrintHeight + 20, W - 28, H - 24), 4);
        }
    }
}
