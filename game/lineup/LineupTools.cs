namespace Vantrel.Game;

/// <summary>What helps a manager to choose his players, alike wherever he does.</summary>
static class LineupTools
{
    const int FirstLevel = 4;
    const string Form = "lineup_in_form";

    extension(GameManager game)
    {
        /// <summary>Newcomers aren't shown how to sort their squad.</summary>
        public bool HasLineupTools => game.Manager.ManagerLevel >= FirstLevel;

        /// <summary>Whether he sees what form and fitness leave of his players. He goes on so in the next line-up.</summary>
        public bool SeesForm
        {
            get => game.HasLineupTools && game.Preferences.GetInt(Form) == 1;
            set => game.Preferences.SetInt(Form, value ? 1 : 0);
        }
    }
}
