/*
 * Lays out the page of a match that hasn't begun, and fills it from the loaded data. The
 * constructor creates the containers that hold other fields, BuildContents arranges everything in
 * a scroll view with a footer after it, and Show hands the match to each part. Show runs again
 * after a reload, for instance when the manager has cheered, so it sets visibility both ways
 * instead of only switching parts on. The controller uses the public nodes to wire the buttons and
 * to show warm-up texts in the scene.
 */
namespace Vantrel.Game;

/// <summary>
/// Shows an upcoming match: the strengths of both sides, the pitch, the toss, and the expected line-ups.
/// </summary>
public sealed class UpcomingMatchView : LoadedView
{
    public readonly MatchDayScene Scene = new();
    public readonly IconButton BookmarkButton = new(Icon.BookmarkOutline, 56);
    public readonly IconButton ChatButton = new(Icon.Chat, 56);
    public readonly IconButton InfoButton = new(Icon.InformationVariant, 56);
    public readonly Panel Strengths;
    public readonly CheerPanel Cheers = new();
    public readonly PitchPanel Pitch = new() { Grow = 1 };
    public readonly TossPreferences Toss = new() { Grow = 1 };
    public readonly LineupColumn HomeLineup = new();
    public readonly LineupColumn AwayLineup = new();
    public readonly Button LineupButton = new("Set line-up")
    {
        Icon = Icon.ClipboardList,
        Grow = 1,
        Height = Space.MainButton,
    };

    readonly ComparisonBars batting = new("Batting") { TextWidth = 64 };
    readonly ComparisonBars bowling = new("Bowling") { TextWidth = 64 };
    readonly ComparisonBars chance = new("Chance of winning on current form") { TextWidth = 64 };
    readonly Heading lineupsTitle = new("Expected line-ups");
    readonly Row lineups;
    readonly LineupState lineupState = new();
    readonly Row footer;

    public UpcomingMatchView()
    {
        Title = "Upcoming match";
        Currencies = [];
        // Created here because a field initializer can't refer to other instance fields, such as
        // the two columns. The same goes for the footer and the strengths.
        lineups = new()
        {
            Gap = Space.Medium,
            Align = Align.Start,
            Children = [HomeLineup, AwayLineup],
        };
        footer = Page.Footer(LineupButton);
        Strengths = new() { Gap = Space.Medium, Children = [batting, bowling, chance] };
    }

    protected override Node BuildContents()
    {
        var buttons = new Row
        {
            Anchor = new(.5f, 0),
            Shift = new(0, Space.Medium),
            Gap = Space.Small,
            Children = [BookmarkButton, ChatButton, InfoButton],
        };
        var pitchAndToss = new Row
        {
            Gap = Space.Medium,
            Align = Align.Stretch,
            Children = [Pitch, Toss],
        };
        var details = new Column
        {
            Gap = Space.Medium,
            Padding = new Inset(Space.Edge, 0, Space.Edge, Space.Large),
            Children = [lineupState, Strengths, Cheers, pitchAndToss, lineupsTitle, lineups],
        };
        // The footer is kept out of the scroll view, so that the line-up button stays in place
        // while the details scroll. The scene and the buttons share a plain node instead of a
        // column, so that the buttons can lie over the scene.
        var scrollView = new ScrollView
        {
            Grow = 1,
            Child = new Column { Children = [new Node { Children = [Scene, buttons] }, details] },
        };
        return new Column { Gap = Space.Small, Children = [scrollView, footer] };
    }

    public void Show(MatchViewPage page, int ownTeamId)
    {
        var match = page.Match;
        Subtitle = $"{match.StadiumName} · {match.GetDate()}";
        Scene.Show(match, ownTeamId, match.TimeLeft);
        ShowStrengths(page);
        Cheers.Show(page);
        Pitch.Show(match);
        Toss.Show(match, page.HomeTeamTossPreference, page.AwayTeamTossPreference);
        ShowLineups(page, ownTeamId);
        // The footer holds only the line-up button, so the footer, its flag and the state row
        // depend on the same condition. Change them together.
        HasFooter = match.CanSetLineup;
        footer.Active = match.CanSetLineup;
        lineupState.Active = match.CanSetLineup;
        lineupState.Show(match);
        LineupButton.Text = match.HasSetLineup ? "Change line-up" : "Set line-up";
    }

    /// <summary>Compares the two sides in the colours of their shirts.</summary>
    void ShowStrengths(MatchViewPage page)
    {
        var match = page.Match;
        var colors = (MatchShirts.GetGraphColor(match, home: true), MatchShirts.GetGraphColor(match, home: false));
        foreach (var bars in new[] { batting, bowling, chance })
            bars.Colors = colors;
        batting.Compare(match.HomeTeamBattingStrength, match.AwayTeamBattingStrength);
        bowling.Compare(match.HomeTeamBowlingStrength, match.AwayTeamBowlingStrength);

        // some servers don't send the chance
        float homeChance = MathF.Round(page.HomeTeamChance, 2);
        chance.Active = homeChance > 0;
        chance.Show(($"{100 * homeChance:0}%", $"{100 - 100 * homeChance:0}%"), (homeChance, 1 - homeChance));
    }

    void ShowLineups(MatchViewPage page, int ownTeamId)
    {
        var match = page.Match;
        bool hasHomeOrder = page.HomeTeamBowlingOrder.Count > 0;
        bool hasAwayOrder = page.AwayTeamBowlingOrder.Count > 0;
        bool hasLineups = match.HomeTeamPlayers.Count > 0;
        lineups.Active = hasLineups;
        lineupsTitle.Active = hasLineups;
        // One bowling order is enough for the note. Each column gets its own flag below, since one
        // side may have an order while the other has none.
        lineupsTitle.Note = hasHomeOrder || hasAwayOrder ? "When batting first" : "";
        HomeLineup.Show(match.GetSide(home: true), ownTeamId, hasHomeOrder);
        AwayLineup.Show(match.GetSide(home: false), ownTeamId, hasAwayOrder);
    }

    /// <summary>Shows whether the manager has set a line-up for the match.</summary>
    sealed class LineupState : Row
    {
        readonly IconView icon = new(Icon.CheckCircle, Palette.Green, 40);
        readonly Label label = new("", TextStyles.SmallName) { Grow = 1 };
        bool isSet;

        public LineupState()
        {
            Height = 60;
            Gap = Space.Small;
            Padding = new Inset(Space.Medium, 0);
            Children = [icon, label];
        }

        public void Show(Match match)
        {
            // Kept in a field because Draw runs later and picks the background colour from it.
            // That is also why Show ends by invalidating the row.
            isSet = match.HasSetLineup;
            if (isSet)
            {
                icon.Icon = Icon.CheckCircle;
                icon.Color = Palette.Lime;
                label.Text = "Your line-up is set";
            }
            else
            {
                icon.Icon = Icon.AlertCircle;
                icon.Color = Palette.Gold;
                // Advice that comes with the match takes precedence, and the general text is used
                // only if the advice is empty.
                label.Text = match.LineupAdvice != "" ? match.LineupAdvice : "No line-up set for this match yet";
            }
            Invalidate();
        }

        protected override void Draw(SKCanvas canvas)
        {
            var color = isSet ? Palette.Green : Palette.Gold;
            var fill = Fill.Horizontal(color.WithOpacity(.34f), color.WithOpacity(.08f));
            canvas.DrawBox(Bounds, Space.SmallCorner, fill);
            canvas.DrawOutline(Bounds, Space.SmallCorner, color.WithOpacity(.5f), width: 1.5f);
        }
    }
}
