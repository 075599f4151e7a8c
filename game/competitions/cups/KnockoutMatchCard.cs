namespace Vantrel.Game;

/// <summary>
/// Shows a knockout match with both sides, or with empty places for clubs that aren't known yet. Pressing it opens the
/// match.
/// </summary>
public sealed class KnockoutMatchCard : PressableArea
{
    readonly Panel panel = new()
    {
        Gap = 0,
        Padding = new Inset(12, 6),
        Justify = .5f,
        Corner = Space.SmallCorner,
    };
    readonly Label time = new("", TextStyles.SmallNote.Sized(17).In(Palette.Text.Opacity(.85f)));
    readonly Side home,
        away;

    /// <param name="title">The heading. If empty, the match is laid out for a narrow column, with the names below the
    /// crests.</param>
    public KnockoutMatchCard(string title)
    {
        bool narrow = title == "";
        if (!narrow)
            panel.Add(
                new Row
                {
                    Gap = Space.Small,
                    Height = 28,
                    Children = [new Label(title, TextStyles.Label.Sized(18).In(Palette.GoldLight)) { Grow = 1 }, time],
                }
            );
        home = panel.Add(new Side(narrow));
        away = panel.Add(new Side(narrow));
        Add(panel);
    }

    /// <summary>Whether the match is drawn in gold, like a final.</summary>
    public bool IsHighlighted { get; init; }

    /// <summary>The texts that describe sides that aren't known yet, such as "Winner of qualifier 1".</summary>
    public (string Home, string Away) Origins
    {
        init => (home.Origin, away.Origin) = value;
    }

    /// <summary>Whether the manager plays in the match.</summary>
    public bool IsOwn { get; private set; }

    /// <summary>Whether the winner is known.</summary>
    public bool IsDecided { get; private set; }

    public void Show(KnockoutTie tie, int ownTeamId, KnockoutTie? next, string time)
    {
        bool homeWon = Won(tie.HomeTeamId);
        bool awayWon = Won(tie.AwayTeamId);
        IsDecided = homeWon || awayWon;
        IsOwn = tie.Involves(ownTeamId);
        panel.Tone =
            IsOwn ? Tone.Lit
            : IsHighlighted ? Tone.Gold
            : Tone.Normal;
        home.OpenColor = away.OpenColor = panel.Tone == Tone.Gold ? Palette.Text.Opacity(.8f) : Palette.Disabled;
        home.Show(tie.Side(home: true), ownTeamId, lost: awayWon);
        away.Show(tie.Side(home: false), ownTeamId, lost: homeWon);
        this.time.Text =
            IsDecided ? "Played"
            : tie.Status == MatchStatus.Live ? "Live now"
            : time;
        Enabled = tie.MatchId > 0;

        // the winner is the club that plays in the next match. If there is no next match, as after a final, the server
        // names the winner
        bool Won(int teamId) => next?.Involves(teamId) ?? teamId > 0 && tie.WinnerTeamId == teamId;
    }

    sealed class Side : Node
    {
        readonly Picture crest;
        readonly IconView nobody;
        readonly Headline name = new("", TextStyles.SmallName) { Grow = 1 };
        readonly Label score = new("", TextStyles.SmallFigure);

        /// <summary>Shown in place of the name while the club isn't known yet.</summary>
        readonly DrawnNode blank = new(
            (canvas, r) =>
                canvas.Box(
                    SKRect.Create(r.Left, r.Top + 4, Math.Min(r.Width, 116), 10),
                    5,
                    SKColors.White.Opacity(.12f)
                )
        )
        {
            Grow = 1,
            Height = 18,
        };

        public Side(bool narrow)
        {
            crest = new("", narrow ? 34 : 36);
            nobody = new(Icon.ShieldOutline, Palette.Disabled, 36);
            Add<Node>(
                narrow
                    ? new Column
                    {
                        Height = 78,
                        Children =
                        [
                            new Row { Height = 36, Children = [crest, nobody, new Spacer(), score] },
                            name,
                            blank,
                        ],
                    }
                    : new Row
                    {
                        Height = 40,
                        Gap = Space.Small,
                        Children = [crest, nobody, name, blank, score],
                    }
            );
        }

        public string Origin { get; set; } = "";

        /// <summary>The colour used while the club on this side isn't known yet.</summary>
        public SKColor OpenColor { get; set; } = Palette.Disabled;

        public void Show(MatchSide side, int ownTeamId, bool lost)
        {
            bool open = side.Name == "";
            nobody.Color = OpenColor;
            crest.Source = side.Logo;
            crest.Alpha = lost ? .5f : 1;
            crest.Active = !open;
            nobody.Active = open;
            name.Text = open ? Origin : side.Name;
            score.Text = side.RawScore;
            name.Active = name.Text != "";
            blank.Active = name.Text == "";
            var ink =
                side.TeamId == ownTeamId ? Palette.Lime
                : open ? OpenColor
                : lost ? Palette.Muted
                : Palette.Text;
            name.Style = (open ? TextStyles.Note : TextStyles.SmallName).Sized(17).In(ink);
            score.Style = TextStyles.SmallFigure.In(lost ? Palette.Muted : Palette.Text);
        }
    }
}
