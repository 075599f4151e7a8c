namespace Vantrel.Game;

/// <summary>A newspaper page that celebrates a manager who can now log in to their club from any machine.</summary>
public sealed class NewspaperPopup(CurrentUserData manager) : PopupView
{
    const float Picture = 330, Small = 120;

    protected override Node Build() => new Column
    {
        Gap = Space.Medium,
        Children = [new Page(manager), new Button("Great!") { Icon = Icon.ThumbUp, Height = Space.MainButton, Pressed = Leave }],
    };

    protected override void OnStart()
    {
        base.OnStart();
        Newspaper.Arrive(Content);
    }

    sealed class Page : Column
    {
        readonly string club;

        public Page(CurrentUserData manager)
        {
            (club, Kept, Bleed, Gap) = (manager.TeamName, true, Space.Large, Space.Medium);
            Padding = new Inset(28, Newspaper.Head(Screen.PageWidth - 2 * Space.Edge) + 14, 28, Small);
            Children =
            [
                new Paragraph($"{manager.UserName} is here to stay", Letter.Name.Sized(42).In(Palette.Ink)) { Lines = 3 },
                new Drawn(DrawHim) { Height = Picture },
                new Paragraph(
                    $"“From now on I get into my club from any machine,” says the manager of {club}. The fans have sung until late in the night.",
                    Letter.Body.Sized(24).In(Palette.Ink)) { Lines = 5 },
            ];
        }

        void DrawHim(SKCanvas canvas, SKRect r)
        {
            using var inside = canvas.Inside(r, 4);
            Arena.Draw(canvas, SKRect.Create(r.Left, r.Bottom - r.Width * 1.25f, r.Width, r.Width * 16 / 9), floodlit: false, pitch: false);
            var shirt = this.OwnShirt();
            foreach (var (side, number, pose) in new[] { (-1, 3, Pose.Shoulder), (1, 5, Pose.Drive), (0, 1, Pose.Raise) })
                Athlete.Draw(canvas, r.MidX + side * 170, r.Bottom - 14, side == 0 ? 245 : 225, shirt.Figure(number), pose);
        }

        protected override void Draw(SKCanvas canvas)
        {
            Newspaper.Sheet(canvas, Box);
            Newspaper.Head(canvas, Box, Newspaper.Of(club), "Special edition");
            Newspaper.Columns(canvas, new SKRect(28, H - Small + 20, W - 28, H - 24), 4);
        }
    }
}
