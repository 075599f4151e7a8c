/*
 * Shows in one row how many rewarded wins are in and what the next one brings. Show has to come
 * first: it works out the count that HoldBackWin and AddWin use. After a win, HoldBackWin sets the
 * steps one back, say from 3 to 2, and AddWin later moves them to 3; with no wins they stay at 0.
 */
namespace Vantrel.Game;

/// <summary>The wins that are rewarded, and what the next one brings. Pressing it tells all limits.</summary>
public sealed class GoalPanel : Touchable
{
    readonly Label goal = new("", Letter.Name), toGo = new("", Letter.Note);
    readonly Steps steps = new(0, 0) { Grow = 1, Height = 60 };
    readonly Amount money = new(Currency.Money, ""), reputation = new(Currency.Reputation, "");
    readonly Picture card = new("", 52);
    int won;

    public GoalPanel()
    {
        Corner = Space.Corner;
        Add(new Panel
        {
            Padding = new Inset(Space.Medium + 4, Space.Medium),
            Children =
            [
                new Row
                {
                    Gap = Space.Large,
                    Children =
                    [
                        new Column { Width = 172, Gap = 2, Children = [goal, toGo] },
                        steps,
                        new Column { Cross = Cross.Start, Gap = Space.Tiny, Children = [money, reputation] },
                        card,
                    ],
                },
            ],
        });
    }

    /// <summary>The last win isn't ticked before <see cref="AddWin"/>.</summary>
    public void HoldBackWin() => steps.Done = Math.Max(0, won - 1);

    /// <summary>Shows the last win coming in.</summary>
    public void AddWin() => steps.GoTo(won);

    public void Show(F5LadderPageData page)
    {
        int of = page.maximum_no_of_reward_winning_matches, left = page.no_of_reward_winning_matches_left;
        // A quest counts the matches played; otherwise the wins are what is missing from the
        // maximum, so 5 with 2 left gives 3. The clamp keeps odd numbers from the server within
        // the steps.
        won = Math.Clamp(page.has_quest ? page.matches_played_count : of - left, 0, of);
        (steps.Of, steps.Done) = (of, won);
        goal.Text = page.has_quest ? $"Win {of} matches" : $"Win {of} today";
        // The cases go by rank: with no wins left even a quest's bonus isn't mentioned.
        toGo.Text = left == 0 ? "All rewards won"
            : page is { has_quest: true, quest_complete_cash_reward: > 0 and var bonus } ? $"for a {AppHelper.formatMoney(bonus)} bonus"
            : $"{won} won, {of - won} to go";

        (money.Text, money.Active) = (AppHelper.formatMoney(page.finance), left > 0 && page.finance > 0 && !page.pcc_reward_type);
        (reputation.Text, reputation.Active) = (AppHelper.formatNumber(page.mrp), left > 0 && page.mrp > 0);
        // The card takes the place of the money, so the two aren't shown together, and with no
        // wins left both are hidden.
        card.Active = page.pcc_reward_type && left > 0;
        // The number of wins is also the index of the next card, since indexes start at 0: after 3
        // wins the fourth is shown. Past the end of the list a card of the general reward type
        // stands in.
        if (card.Active) card.Source = CardPicture(page.pcc_cards.ElementAtOrDefault(won) ?? new() { type = page.pcc_reward_card });
    }

    /// <summary>
    /// These two skills decide the picture whatever the card's type; for others the type itself
    /// does, in capitals.
    /// </summary>
    static string CardPicture(F5PccData card) => AppHelper.getTrainingTypeImage(card.skill_type switch
    {
        "fielding" => "FIELD",
        "wicket_keeper" => "WKT",
        _ => card.type.ToUpperInvariant(),
    });
}
