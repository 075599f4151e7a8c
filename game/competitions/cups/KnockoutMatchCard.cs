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
    readonly Label time = new("", TextStyles.TinyNote.WithColor(Palette.Text.WithOpacity(.85f)));
    readonly Side home;
    readonly Side away;

    /// <param name="title">The heading. If empty, the match is laid out for a narrow column, with the names below the
    /// crests.</param>
    public KnockoutMatchCard(string title)
    {
        bool isNarrow = title == "";
        if (!isNarrow)
        {
            var titleStyle = TextStyles.TinyLabel.WithColor(Palette.GoldLight);
            panel.Add(
                new Row
                {
                    Gap = Space.Small,
                    Height = 28,
                    Children = [new Label(title, titleStyle) { Grow = 1 }, time],
                }
            );
        }
        home = panel.Add(new Side(isNarrow));
        away = panel.Add(new Side(isNarrow));
        Add(panel);
    }

    /// <summary>Whether the match is drawn in gold, like a final.</summary>
    public bool IsHighlighted { get; init; }

    /// <summary>The texts that describe sides that aren't known yet, such as "Winner of qualifier 1".</summary>
    public (string Home, string Away) Origins
    {
        init
        {
            home.Origin = value.Home;
            away.Origin = value.Away;
        }
    }

    /// <summary>Whether the manager plays in the match.</summary>
    public bool IsOwn { get; private set; }

    /// <summary>Whether the winner is known.</summary>
    public bool IsDecided { get; private set; }

    /// <param name="next">The match in which the winner plays next, and which shows who has won. If it is null, as for
    /// a final, the result names the winner.</param>
    public void Show(KnockoutTie tie, int ownTeamId, KnockoutTie? next, string time)
    {
        bool hasHomeWon = HasWon(tie.HomeTeamId);
        bool hasAwayWon = HasWon(tie.AwayTeamId);
        IsDecided = hasHomeWon || hasAwayWon;
        IsOwn = tie.Involves(ownTeamId);
        Enabled = tie.MatchId > 0;

        if (IsOwn)
            panel.Tone = Tone.Lit;
        else
            panel.Tone = IsHighlighted ? Tone.Gold : Tone.Normal;
        // on gold, the usual colour can't be read
        var unknownColor = panel.Tone == Tone.Gold ? Palette.Text.WithOpacity(.8f) : Palette.Disabled;
        home.Show(tie.GetSide(home: true), ownTeamId, hasLost: hasAwayWon, unknownColor);
        away.Show(tie.GetSide(home: false), ownTeamId, hasLost: hasHomeWon, unknownColor);

        if (IsDecided)
            this.time.Text = "Played";
        else
            this.time.Text = tie.Status == MatchStatus.Live ? "Live now" : time;

        bool HasWon(int teamId)
        {
            if (next != null)
                return next.Involves(teamId);
            return teamId > 0 && tie.WinnerTeamId == teamId;
        }
    }

    sealed class Side : Node
    {
        readonly Picture crest;
        readonly Headline name = new("", TextStyles.SmallName) { Grow = 1 };
        readonly Label score = new("", TextStyles.SmallFigure);

        // shown in place of the crest and the name while the club isn't known yet
        readonly IconView emptyCrest = new(Icon.ShieldOutline, Palette.Disabled, 36);
        readonly DrawnNode emptyName = new(DrawEmptyName) { Grow = 1, Height = 18 };

        public Side(bool isNarrow)
        {
            crest = new("", isNarrow ? 34 : 36);
            Add(isNarrow ? CreateNarrowLayout() : CreateWideLayout());
        }

        /// <summary>Puts the name below the crest and the score.</summary>
        Node CreateNarrowLayout()
        {
            var top = new Row { Height = 36, Children = [crest, emptyCrest, new Spacer(), score] };
            return new Column { Height = 78, Children = [top, name, emptyName] };
        }

        Node CreateWideLayout() =>
            new Row
            {
                Height = 40,
                Gap = Space.Small,
                Children = [crest, emptyCrest, name, emptyName, score],
            };

        /// <summary>Describes the club while it isn't known yet, such as "Winner of qualifier 1".</summary>
        public string Origin { get; set; } = "";

        /// <param name="unknownColor">The colour used while the club isn't known yet.</param>
        public void Show(MatchSide side, int ownTeamId, bool hasLost, SKColor unknownColor)
        {
            bool isUnknown = side.Name == "";
            crest.Source = side.Logo;
            crest.Alpha = hasLost ? .5f : 1;
            crest.Active = !isUnknown;
            emptyCrest.Color = unknownColor;
            emptyCrest.Active = isUnknown;

            string nameOrOrigin = isUnknown ? Origin : side.Name;
            name.Text = nameOrOrigin;
            name.Style = GetNameStyle().WithSize(17);
            name.Active = nameOrOrigin != "";
            emptyName.Active = nameOrOrigin == "";

            score.Text = side.RawScore;
            score.Style = TextStyles.SmallFigure.WithColor(hasLost ? Palette.Muted : Palette.Text);

            TextStyle GetNameStyle()
            {
                if (isUnknown)
                    return TextStyles.Note.WithColor(unknownColor);
                if (side.TeamId == ownTeamId)
                    return TextStyles.SmallName.WithColor(Palette.Lime);
                return hasLost ? TextStyles.SmallName.WithColor(Palette.Muted) : TextStyles.SmallName;
            }
        }

        static void DrawEmptyName(SKCanvas canvas, SKRect r)
        {
            var line = SKRect.Create(r.Left, r.Top + 4, Math.Min(r.Width, 116), 10);
            canvas.DrawBox(line, 5, SKColors.White.WithOpacity(.12f));
        }
    }
}
