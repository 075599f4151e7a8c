/*
 * Lays out a popup of three lists, the leaderboard, the rewards and the played matches, together
 * with the rows that fill them. A change of tab goes from Books straight to the deck, which shows
 * the child at the same index, so the tabs, the deck's children and F5LadderBook have to keep one
 * order. The lists are public and start without rows. ShowTier and ShowPlace work out a scroll
 * position from the fixed row heights, so they need the rows in place and the view on a screen.
 */
namespace Vantrel.Game;

/// <summary>What is on record about the ladder, each book under its tab.</summary>
public enum F5LadderBook { Leaderboard, Rewards, Matches }

public sealed class F5LadderBooksView : PopupView
{
    public readonly IconButton Cross = new(Icon.Close);
    public readonly Tabs Books = new(("Leaderboard", Icon.Podium), ("Rewards", Icon.TreasureChest), ("Matches", Icon.Cricket));
    public readonly LoadingMark Loader = new() { Anchor = new(.5f, .4f), Active = false };

    public readonly Rows<LeaderboardRow> Leaderboard = new() { Empty = new EmptyList("Nobody has played here yet.") };
    public readonly Rows<TierRow> Rewards = new();
    public readonly Rows<PlayedRow> Matches = new() { Empty = new EmptyList("No Matches!") };

    /// <summary>
    /// These two are kept in fields because ShowTier and ShowPlace scroll them; the matches aren't
    /// scrolled by code, so their Scroll has no name.
    /// </summary>
    readonly Scroll leaderboard, rewards;
    readonly Deck deck;

    public F5LadderBooksView()
    {
        (leaderboard, rewards) = (new() { Child = Leaderboard }, new() { Child = Rewards });
        deck = new() { Grow = 1, Children = [leaderboard, rewards, new Scroll { Child = Matches }] };
        Books.Changed += deck.Show;
    }

    protected override Node Build() => new Sheet("The ladder", Cross, Books, new Node { Grow = 1, Children = [deck, Loader] });

    /// <summary>Brings a tier to the middle of the list.</summary>
    public void ShowTier(int number) => ToMiddle(rewards, number, TierRow.High);

    /// <summary>Brings a team to the middle of the leaderboard. One that has climbed or fallen goes there from its old place.</summary>
    /// <param name="change">So many places it has climbed.</param>
    /// <returns>Ends when it is there.</returns>
    public Wait? ShowPlace(int number, int change)
    {
        // The list goes to the new place first, so the row's move ends in the middle of what is
        // seen.
        ToMiddle(leaderboard, number, LeaderboardRow.High);
        // Null means that there is nothing to wait for: the place is unchanged, or there is no row
        // at that index.
        if (change == 0 || Leaderboard[number] is not { } row) return null;
        row.Order = Leaderboard.Children.Count - 1;
        // The row already lies at its new place, so it is pushed back towards the old one: a climb
        // of 3 starts 3 * 76 = 228 below, a fall of 2 starts 152 above. The clamp to the list's
        // height lets a very long way begin at most one screenful off.
        row.Offset = new(0, Math.Clamp(change * LeaderboardRow.High, -leaderboard.H, leaderboard.H));
        row.ScaleTo(1.04f, .2f);
        // Longer ways take longer, up to a limit: 3 places take .5 + .15 = .65, and from 20 places
        // on it is 1.5. The row shrinks back to its own size after it has arrived.
        return row.MoveTo(default, .5f + Math.Min(1, Math.Abs(change) * .05f), delay: .6f).Then(() => row.ScaleTo(1, .2f)).Ended();
    }

    /// <summary>
    /// The number is an index from 0, not a place. Half a row is added to aim at the row's middle:
    /// index 10 at a height of 76 in a list 600 high gives 10.5 * 76 - 300 = 498.
    /// </summary>
    void ToMiddle(Scroll list, int number, float height)
    {
        // The list's height is read in the next step, so the layout has to be brought up to date
        // before it.
        Screen!.Arrange();
        list.At = (number + .5f) * height - list.H / 2;
        Screen.Arrange();
    }
}

/// <summary>A team among those of its tier.</summary>
public sealed class LeaderboardRow : ListRow
{
    /// <summary>
    /// Used for the row's own height and for the scroll sums alike; a row of another height would
    /// make the list stop at the wrong place.
    /// </summary>
    public const float High = 76;
    const int Leaders = 10;

    readonly Label rank = new("", Letter.Figure) { Width = 58, Align = .5f }, name = new("", Letter.Name) { Grow = 1 }, rating = new("", Letter.Figure);
    readonly Picture crest = new("", 52) { Otherwise = "logo_11" };

    public LeaderboardRow()
    {
        (Height, Gap) = (High, Space.Medium);
        foreach (var part in new Node[] { rank, crest, name, rating }) Add(part);
    }

    /// <summary>
    /// The place counts from 1, so places 1 to 10 are gold, and the shading of every second row
    /// follows the place rather than the index.
    /// </summary>
    public void Show(Team team, int place, bool own)
    {
        (Lit, Even) = (own, place % 2 == 0);
        (rank.Text, rank.Style) = ($"{place}", Letter.Figure.In(place <= Leaders ? Palette.Gold : Palette.Text));
        crest.Source = team.user.club_logo_url;
        (name.Text, rating.Text) = (team.user.user_name, AppHelper.formatNumber(team.ranking_points));
    }
}

/// <summary>What a win brings in a tier.</summary>
public sealed class TierRow : ListRow
{
    public const float High = 92;

    readonly Drawn badge;
    readonly Label name = new("", Letter.Name), range = new("", Letter.Note);
    readonly Amount money = new(Currency.Money, ""), reputation = new(Currency.Reputation, "");
    /// <summary>
    /// Starts as an empty tier, so that the badge has something to read if it is drawn before the
    /// first Show.
    /// </summary>
    F5LadderRewards tier = new();

    public TierRow()
    {
        (Height, Gap) = (High, Space.Medium);
        badge = new((canvas, r) => LadderTier.DrawBadge(canvas, r, tier.group_position, tier.name)) { Width = 84, Height = 80 };
        Add(badge);
        Add(new Column { Grow = 1, Gap = 2, Children = [name, range] });
        Add(new Row { Gap = Space.Large, Children = [money, reputation] });
    }

    public void Show(F5LadderRewards tier, bool own)
    {
        (this.tier, Lit) = (tier, own);
        // The badge's drawing reads the tier field when it runs, so a changed field has to be
        // followed by a call to draw again.
        badge.Invalidate();
        name.Text = LadderTier.Name(tier.group_position, tier.name);
        // A maximum of 0 stands for a tier with no upper end, which is written as its minimum and
        // a plus sign.
        range.Text = tier.maximum_ranking_points == 0 ? $"{AppHelper.formatNumber(tier.minimum_ranking_points)}+"
            : $"{AppHelper.formatNumber(tier.minimum_ranking_points)} - {AppHelper.formatNumber(tier.maximum_ranking_points)}";
        (money.Text, reputation.Text) = (AppHelper.formatMoney(tier.finance), AppHelper.formatNumber(tier.mrp));
    }
}

/// <summary>A match that the manager has played.</summary>
public sealed class PlayedRow : Touchable
{
    /// <summary>
    /// The class itself is a Touchable, so the look of a list row, with its coloured mark, comes
    /// from this inner one.
    /// </summary>
    readonly ListRow row = new() { Height = 92, Gap = Space.Medium };
    readonly Picture crest = new("", 60) { Otherwise = "logo_11" };
    readonly Label name = new("", Letter.Name), result = new("", Letter.Note);
    readonly Label points = new("", Letter.Figure);

    public PlayedRow()
    {
        row.Add(crest);
        row.Add(new Column { Grow = 1, Gap = 2, Children = [name, result] });
        row.Add(points);
        row.Add(new Symbol(Icon.ChevronRight, Palette.Quiet, 28));
        Add(row);
    }

    public void Show(Match match, int own_team_id)
    {
        // A team that isn't the home team is taken for the away team; the crest and name shown are
        // those of the other side.
        bool home = match.home_team_id == own_team_id;
        crest.Source = home ? match.away_team_club_logo_url : match.home_team_club_logo_url;
        name.Text = home ? match.away_team_name : match.home_team_name;
        result.Text = match.result_message;
        row.Mark = match.OutcomeFor(own_team_id) switch { MatchOutcome.Won => Palette.Green, MatchOutcome.Lost => Palette.Red, _ => Palette.Quiet };
        int change = match.ladder_ranking_points_change;
        // A minus comes with the number, a plus has to be written: 12 gives "+12", -8 gives "-8"
        // and 0 stays "0".
        points.Text = change > 0 ? $"+{change}" : $"{change}";
        points.Style = Letter.Figure.In(change > 0 ? Palette.Green : change < 0 ? Palette.Red : Palette.Quiet);
    }
}
