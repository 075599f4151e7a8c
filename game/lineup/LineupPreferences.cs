namespace Vantrel.Game;

/// <summary>Settings that help the manager choose players, shared by all line-up pages.</summary>
static class LineupPreferences
{
    const int FirstLevelWithTools = 4;
    const string FormKey = "lineup_in_form";

    extension(GameManager game)
    {
        /// <summary>
        /// Whether the manager can sort players, and include form and fitness in their stars. New managers can't.
        /// </summary>
        public bool HasLineupTools => game.Manager.ManagerLevel >= FirstLevelWithTools;

        /// <summary>
        /// Whether players' stars include the effect of form and fitness. Remembered for the next line-up.
        /// </summary>
        public bool ShowsForm
        {
            get => game.HasLineupTools && game.Preferences.GetInt(FormKey) == 1;
            set => game.Preferences.SetInt(FormKey, value ? 1 : 0);
        }
    }
}
