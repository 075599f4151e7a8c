/*
 * Holds the texts that teach a manager about leagues, as lessons for the league page and as advice
 * before a match. LeagueToJoin and FirstLeagueMatch are methods because their texts contain
 * figures that the caller supplies, while LastDivision and OtherLeagues need none and are built
 * once. A lesson pairs an identifying string with its steps, and a step can name a function that
 * picks the element of the page it refers to.
 */
namespace Vantrel.Game;

static class LeagueLessons
{
    /// <summary>
    /// The count leaves out the manager's own club, so a league of 8 teams needs 7 here.
    /// </summary>
    public static Lesson<LeagueView> LeagueToJoin(int others) =>
        new(
            "new_tutorial_g_League_page",
            [
                new(
                    $"Our league consists of {others} other teams from across the globe. Our first league match is scheduled to start soon after we join.",
                    page => page.Season.ActionButton
                )
                {
                    NeedsPress = true,
                    Log = "new_tutorial_g_League_page_VESSI_DISMISSED",
                },
            ]
        );

    /// <param name="risers">The number of clubs that are promoted.</param>
    /// <param name="goal">The name of the division into which they are promoted.</param>
    public static Advice FirstLeagueMatch(int clubs, int risers, string goal, string wait) =>
        new(
            "",
            $"The top {risers} of the {clubs} teams in our league go up to {goal}.\n\nOur match starts in {wait}. Let's set our line-up!",
            "Set line-up"
        )
        {
            Log = "FTUE_AFTER_LEAGUE_JOIN_VESSI_DISMISSED",
        };

    /// <summary>
    /// The figures 10, 8 and 4 are plain text, so they don't follow a change to the league's size
    /// or places.
    /// </summary>
    public static readonly Lesson<LeagueView> LastDivision = new(
        "div_vii_league_popup_seen",
        [
            new(
                "Hey manager,\nThe competition is getting fierce!\n\n- There are 10 teams in each league, instead of 8\n\n- The top 4 go on to play for "
                    + "the league cup\n\n"
                    + "- Our players can get fitter than \"Good\" in the gym"
            ),
        ]
    );
    /// <summary>
    /// The number of rounds comes from LeaguePage.SwitchRounds and is put into the text once, when
    /// this class is initialized.
    /// </summary>
    public static readonly Lesson<LeagueView> OtherLeagues = new(
        "league_page_league_switch",
        [
            new(
                "If you'd like to move to another league in Division VII, search for it and press \"Move here\". "
                    + $"You can only move in the first {LeaguePage.SwitchRounds} rounds of a season.",
                page => page.SearchButton
            )
            {
                CanUseTarget = true,
            },
        ]
    );
}
