namespace Vantrel.Server;

/// <summary>Why a five-over match was lost, as far as the manager can do something about it.</summary>
static class LossReasons
{
    /// <summary>How much stronger the other six are when it shows.</summary>
    const float Outmatched = 1.08f;

    const string Ladder = "F5PoolNewPage";

    public static List<LossReasonDataRow> Of(FiveOverMatch match)
    {
        var (own, others) = (match.HomeSix, match.AwaySix);
        int tired = own.Count(player => player.fitness_boost < 0), out_of_form = own.Count(player => player.form_boost < 0);
        var reasons = new List<LossReasonDataRow>();
        if (others.Sum(player => player.batting_stars) > Outmatched * own.Sum(player => player.batting_stars))
            Add("They had the better batsmen. An easier opponent brings less, but more surely.", "Opponents");
        if (others.Sum(player => player.bowling_stars) > Outmatched * own.Sum(player => player.bowling_stars))
            Add("They had the better bowlers. Three of your six should be bowlers.", "Line-up");
        if (tired > 0) Add($"{tired} of your six {(tired == 1 ? "was" : "were")} tired. Let others play while they rest.", "Line-up");
        if (out_of_form > 0) Add($"{out_of_form} of your six {(out_of_form == 1 ? "was" : "were")} out of form.", "Line-up");
        return reasons;

        void Add(string text, string button) => reasons.Add(new() { text_message = text, button_text = button, prefab_path = Ladder });
    }
}
