/*
 * Starts hidden; Show picks a discipline by comparing the player's stars, then parses his rank in
 * it to decide whether the pill appears.
 */
namespace Vantrel.Game;

/// <summary>A player's rank in the league this season. Hidden unless he is among the best 25.</summary>
public sealed class LeagueRank : Pressable
{
    const int MaxRank = 25;

    readonly Pill pill = new("", Palette.Gold) { Filled = true };

    public LeagueRank()
    {
        Child = pill;
        Active = false;
    }

    public void Show(Player player)
    {
        // Bowling must strictly beat both others: at 4 stars each, the batting rank is used.
        bool isBowler = player.BowlingStars > player.BattingStars && player.BowlingStars > player.WicketKeepingStars;
        var (discipline, rankText) = isBowler
            ? ("Bowling", player.SeasonBowlingRank)
            : ("Batting", player.SeasonBattingRank);
        bool isRanked = int.TryParse(rankText, out int rank);
        // Text that isn't a number leaves the rank at 0, which would pass the limit without the
        // first check.
        Active = isRanked && rank <= MaxRank;
        pill.Text = $"#{rank}";
        Tip = () => new Hint($"{discipline} rank in the league this season");
    }
}
