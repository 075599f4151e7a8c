namespace Vantrel.Core;

/// <summary>A team's orders for one match.</summary>
public sealed class MatchOrder
{
    public List<BattingPosition> batting_positions = [];
    public List<BowlingPosition> bowling_positions = [];
    public int captain_id;
    public int wicket_keeper_id;
    public int toss;
    public int powerplay_over;

    /// <summary>Runs to aim at when batting first; 0 for as many as possible.</summary>
    public int batting_first_target;

    // overs 1-4, 5-8, 9-12, 13-16 and 17-20
    public int aggression_order_group_1 = -1;
    public int aggression_order_group_2 = -1;
    public int aggression_order_group_3 = -1;
    public int aggression_order_group_4 = -1;
    public int aggression_order_group_5 = -1;

    /// <summary>Sets as many groups as there are values.</summary>
    public void setAggressionValues(List<int> values)
    {
        if (values.Count > 0) aggression_order_group_1 = values[0];
        if (values.Count > 1) aggression_order_group_2 = values[1];
        if (values.Count > 2) aggression_order_group_3 = values[2];
        if (values.Count > 3) aggression_order_group_4 = values[3];
        if (values.Count > 4) aggression_order_group_5 = values[4];
    }

    public List<int> getAggressionValues() =>
    [
        aggression_order_group_1, aggression_order_group_2, aggression_order_group_3, aggression_order_group_4,
        aggression_order_group_5,
    ];

    /// <summary>The id of the player who is to bowl an over, counted from 1; -1 when the plan has nobody for it.</summary>
    internal int PlannedBowler(int over)
    {
        foreach (var position in bowling_positions)
            if (position.over_number == over) return position.player_id;
        return -1;
    }

    public static List<int> getPowerplayValues() => [.. Enumerable.Range(1, 16)];

    public static List<string> getPowerplayLabels() => [.. getPowerplayLabelsArray()];

    public static string[] getPowerplayLabelsArray() =>
        [.. getPowerplayValues().Select(over => $"Over {over} - {over + 4}")];

    public static List<int> getAftValues() => [0, .. Enumerable.Range(6, 25).Select(tens => tens * 10)];

    public static List<string> getAftLabels() => [.. getAftLabelsArray()];

    public static string[] getAftLabelsArray() =>
        [.. getAftValues().Select(runs => runs == 0 ? "As many possible" : $"{runs}")];
}

/// <summary>A place in a batting order. The order is that of <see cref="position"/>, not that of the list.</summary>
public sealed class BattingPosition
{
    public int position;
    public int player_id;
    public int player_state;
    public int batting_status;
    public int runs_scored;
    public int balls_faced;
    public int fours_hit;
    public int sixes_hit;
    public float aggression_level = 1;
    public bool intro_animation;
    public string mode_of_dismissal = "";

    /// <summary>Null unless somebody has looked him up.</summary>
    public Player? player;

    public static BattingPosition create(int position, int player_id) => new() { position = position, player_id = player_id };

    public string encodeToJSON()
    {
        player = null;
        return Json.encodeToJSON(this);
    }
}

/// <summary>One over of a bowling plan.</summary>
public sealed class BowlingPosition
{
    public int over_number;
    public int player_id;
    public int balls_bowled;
    public int player_state;
    public int wickets_taken;
    public int overs_delivered;
    public int runs_given;
    public float aggression_level = 1;
    public string bowling_style = "";
    public bool intro_animation;
    public int dot_balls_bowled;
    public int fours_conceded;
    public int sixes_conceded;

    /// <summary>Null unless somebody has looked him up.</summary>
    public Player? player;

    public static BowlingPosition create(int over_number, int player_id, Player? player) =>
        new() { over_number = over_number, player_id = player_id, player = player };

    public string encodeToJSON()
    {
        player = null;
        return Json.encodeToJSON(this);
    }
}
