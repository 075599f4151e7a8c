namespace Vantrel.Game;

/// <summary>A player's rank in the league this season. Hidden unless he is among the best 25.</summary>
public sealed class LeagueRank : Pressable
{
    const int MaxRank = 25;

    readonly Pill place = new("", Palette.Gold) { Filled = true };

    public LeagueRank()
    {
        Child = place;
        Active = false;
    }

    public void Show(Player player)
    {
        bool bowls = player.BowlingStars > player.BattingStars && player.BowlingStars > player.WicketKeepingStars;
        Active =
            int.TryParse(bowls ? player.SeasonBowlingRank : player.SeasonBattingRank, out int rank) && rank <= MaxRank;
        place.Text = $"#{rank}";
        Tip = () => new Hint($"{(bowls ? "Bowling" : "Batting")} rank in the league this season");
    }
}
