/*
 * Builds the ladder page once and fills it again from each page of data. Show passes the data on
 * to the panels and makes new opponent cards, so cards taken from Opponents, and handlers set on
 * them, last until the next Show. The team nearest to an even match gets the lit card, and
 * MainOpponent finds it again by that tone.
 */
namespace Vantrel.Game;

/// <summary>The five-over ladder: the tier, today's goal, and three opponents to choose from.</summary>
public sealed class F5LadderView : LoadedView
{
    public readonly TierPanel Tier = new();
    public readonly GoalPanel Goal = new();
    public readonly QuestLine Quest = new() { Active = false };
    public readonly IconButton RulesButton = new(Icon.InformationVariant, 44) { TouchReach = Space.Small };
    public readonly Button LineupButton = new("Line-up", ButtonKind.Secondary) { Icon = Icon.AccountGroup, Small = true, Grow = 1 };
    public readonly Button NewOpponentsButton = new("New opponents", ButtonKind.Secondary) { Icon = Icon.Refresh, Small = true, Grow = 1 };

    readonly Column opponents = new() { Grow = 1, Gap = Space.Medium };
    readonly Column ladder;

    public F5LadderView()
    {
        (Title, Purses, HasFoot) = ("5-over ladder", [Currency.Money, Currency.Glintcoins], true);
        var heading = new Heading("Choose an opponent", "White mark: your squad");
        heading.Add(RulesButton);
        var body = Look.Page.Body(Tier, Goal, Quest, heading, opponents);
        ladder = new Column { Children = [body, Look.Page.Foot(LineupButton, NewOpponentsButton)] };
    }

    /// <summary>The offered opponents.</summary>
    public IEnumerable<OpponentCard> Opponents => opponents.Children.OfType<OpponentCard>();

    /// <summary>The one that the manager is advised to play.</summary>
    public OpponentCard? MainOpponent => Opponents.FirstOrDefault(card => card.Tone == Tone.Lit);

    protected override Node BuildContents() => ladder;

    public void Show(F5LadderPageData page)
    {
        // Comes first because a failed load may have put a message in place of the contents.
        ShowContents();
        Tier.Show(page.user_team, page.f5_ladder_global_rank);
        Goal.Show(page);
        Quest.Show(page.f5_quest_data);
        RulesButton.Active = page.rules != "";
        ShowOpponents(page.opponent_teams_data, page.user_team);
    }

    void ShowOpponents(List<Team> teams, Team own)
    {
        // Clears the list before the check for no teams, so that old cards don't stay beside the
        // note.
        opponents.DestroyChildren();
        if (teams.Count == 0)
        {
            opponents.Add(new EmptyList("Nobody is free to play right now. Ask again in a moment, manager!"));
            return;
        }
        // One scale for all cards, the manager's own team included, makes the bars comparable. The
        // strongest value stays short of the end: 5 stars give 5.4, and the bar fills to about
        // 93%.
        float scale = 1.08f * teams.Append(own).Max(team => Math.Max(team.batting_stars, team.bowling_stars));
        // An even match lies at .5: of .3, .55 and .8 the second wins with a distance of .05.
        // Between equals the first is taken.
        var best = teams.MinBy(team => Math.Abs(team.meter_value - .5f));
        foreach (var (i, team) in teams.Index())
        {
            var card = opponents.Add(new OpponentCard(main: team == best) { Name = $"Team{i + 1}" });
            // A scale of at least 1 keeps the bars from dividing by zero when no team has stars.
            card.Show(team, own, Math.Max(1, scale));
            (card.Offset, card.Alpha) = (new(60, 0), 0);
            // The cards come in one after another: the first at once, the third after .16.
            card.MoveTo(default, .35f, delay: i * .08f);
            card.FadeTo(1, .35f, delay: i * .08f);
        }
    }
}
