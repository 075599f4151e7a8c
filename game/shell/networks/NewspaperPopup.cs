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
        const float SideMargin = 28;

        readonly string club;

        public Page(CurrentUserData manager)
        {
            club = manager.TeamName;
            IsCached = true;
            Bleed = Space.Large;
            Gap = Space.Medium;
            float headerHeight = Newspaper.GetHeaderHeight(Screen.PageWidth - 2 * Space.Edge);
            Padding = new Inset(SideMargin, headerHeight + 14, SideMargin, SmallPrintHeight);

            string headline = $"{manager.UserName} is here to stay";
            string story =
                $"“From now on, I can run my club from any device,” says the manager of {club}. The fans sang late into the night.";
            Children =
            [
                new Paragraph(headline, TextStyles.Name.WithSize(42).WithColor(Palette.Ink)) { MaxLines = 3 },
                new DrawnNode(DrawPlayers) { Height = PictureHeight },
                new Paragraph(story, TextStyles.Body.WithSize(24).WithColor(Palette.Ink)) { MaxLines = 5 },
            ];
        }

        void DrawPlayers(SKCanvas canvas, SKRect r)
        {
            const float PlayerHeight = 225;
            const float MiddlePlayerHeight = 245;
            const float PlayerDistance = 170;
            float feetY = r.Bottom - 14;
            var ground = SKRect.Create(r.Left, r.Bottom - r.Width * 1.25f, r.Width, r.Width * 16 / 9);
            var shirt = this.GetOwnShirt();

            using var inside = canvas.ClipTo(r, 4);
            Arena.Draw(canvas, ground, floodlit: false, pitch: false);
            DrawPlayer(-PlayerDistance, PlayerHeight, face: 3, Pose.BatOnShoulder);
            DrawPlayer(PlayerDistance, PlayerHeight, face: 5, Pose.Drive);
            DrawPlayer(0, MiddlePlayerHeight, face: 1, Pose.RaiseBat);

            void DrawPlayer(float distance, float height, int face, Pose pose) =>
                Athlete.Draw(canvas, r.MidX + distance, feetY, height, shirt.CreateAppearance(face), pose);
        }

        protected override void Draw(SKCanvas canvas)
        {
            Newspaper.DrawSheet(canvas, Bounds);
            Newspaper.DrawHeader(canvas, Bounds, Newspaper.NameOf(club), "Special edition");
            var smallPrint = new SKRect(SideMargin, H - SmallPrintHeight + 20, W - SideMargin, H - 24);
            Newspaper.DrawColumns(canvas, smallPrint, 4);
        }
    }
}
