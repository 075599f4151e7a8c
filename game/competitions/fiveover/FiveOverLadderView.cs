namespace Vantrel.Game;

/// <summary>The five-over ladder: the tier, today's goal, and three opponents to choose from.</summary>
public sealed class FiveOverLadderView : LoadedView
{
    public readonly TierPanel Tier = new();
    public readonly GoalPanel Goal = new();
    public readonly FiveOverGoalPanel Quest = new() { Active = false };
    public readonly IconButton RulesButton = new(Icon.InformationVariant, 44) { TouchMargin = Space.Small };
    public readonly Button LineupButton = new("Line-up", ButtonKind.Secondary)
    {
        Icon = Icon.AccountGroup,
        Small = true,
        Grow = 1,
    };
    public readonly Button NewOpponentsButton = new("New opponents", ButtonKind.Secondary)
    {
        Icon = Icon.Refresh,
        Small = true,
        Grow = 1,
    };

    /// <summary>Says how the next five-over match is played.</summary>
    readonly Pill kind = new("", Palette.Gold);

    /// <summary>Prepares new managers for their first matches, which don't have five overs yet.</summary>
    readonly Paragraph chaseNote = new(
        "Your first two matches last 20 overs, but most balls fly by.",
        TextStyles.Note.WithColor(Palette.GoldLight)
    );

    readonly Column opponents = new() { Grow = 1, Gap = Space.Medium };
    readonly Column ladder;

    public FiveOverLadderView()
    {
        Currencies = [Currency.Money, Currency.Glintcoins];
        HasFooter = true;
        var heading = new Heading("Opponents");
        // explains the white notch in the opponents' bars: it is further to the right than the team's own stars, because
        // the manager makes the team stronger by leading it
        heading.Add(new DrawnNode((canvas, r) => canvas.DrawBox(r, 2, SKColors.White)) { Width = 4, Height = 20 });
        heading.Add(new Label("Your team + you", TextStyles.Note));
        heading.Add(kind);
        heading.Add(RulesButton);
        var body = Page.Body(Tier, Goal, Quest, heading, chaseNote, opponents);
        ladder = new Column { Children = [body, Page.Footer(LineupButton, NewOpponentsButton)] };
    }

    public IEnumerable<OpponentCard> Opponents => opponents.Children.OfType<OpponentCard>();

    /// <summary>
    /// The recommended opponent, who is closest to the manager in strength. Null if there are no opponents.
    /// </summary>
    public OpponentCard? MainOpponent => Opponents.FirstOrDefault(card => card.Tone == Tone.Lit);

    protected override Node BuildContents() => ladder;

    public void Show(LadderPage page)
    {
        Tier.Show(page.UserTeam, page.GlobalRank);
        Goal.Show(page);
        Quest.Show(page.MatchGoal);
        RulesButton.Active = page.Rules != "";
        // the classic pages have no room for the note, but the assistant says the same when the first match begins
        chaseNote.Active = page.IsChaseNext && !ClassicPanel.IsUsedIn(this);
        kind.Active = !page.IsChaseNext;
        kind.Text = page.IsWheelNext ? "Next: the wheel" : "Next: tactics";
        ShowOpponents(page.Opponents, page.UserTeam);
    }

    void ShowOpponents(List<Team> teams, Team own)
    {
        opponents.DestroyChildren();
        if (teams.Count == 0)
        {
            opponents.Add(new EmptyList("Nobody is free to play right now. Ask for new opponents in a moment!"));
            return;
        }
        // the strongest team's bar is almost full
        float maxStrength = teams.Append(own).Max(team => Math.Max(team.BattingStrength, team.BowlingStrength));
        float barScale = Math.Max(1, 1.08f * maxStrength);
        var recommendedTeam = teams.MinBy(team => Math.Abs(team.Difficulty - .5f));
        foreach (var (i, team) in teams.Index())
        {
            var card = opponents.Add(new OpponentCard(main: team == recommendedTeam) { Name = $"Team{i + 1}" });
            card.Show(team, own, barScale);
            AnimateCard(card, i);
        }
    }

    /// <summary>Lets the cards slide in from the right, one shortly after the other.</summary>
    static void AnimateCard(OpponentCard card, int number)
    {
        const float Seconds = .35f;
        float delay = number * .08f;
        card.Offset = new(60, 0);
        card.Alpha = 0;
        card.MoveTo(default, Seconds, delay: delay);
        card.FadeTo(1, Seconds, delay: delay);
    }
}
