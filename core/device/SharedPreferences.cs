namespace Vantrel.Core;

/// <summary>
/// What several parts of the game remember together: <c>Game.Preferences.AuthToken</c>. What only one of them needs, it keeps under a
/// key of its own.
/// </summary>
public static class SharedPreferences
{
    extension(IPreferences preferences)
    {
        /// <summary>Opens the manager's club; null: nobody is signed in.</summary>
        public string? AuthToken
        {
            get => preferences.GetString("auth_token") is { Length: > 0 } token ? token : null;
            set
            {
                if (value == null) preferences.DeleteKey("auth_token");
                else preferences.SetString("auth_token", value);
            }
        }

        /// <summary>When the manager has founded his club, in real Unix time; 0: he hasn't yet.</summary>
        public long ClubFoundedAt
        {
            // without a sign: so it fits after 2038, too
            get => (uint)preferences.GetInt("team_creation_time");
            set => preferences.SetInt("team_creation_time", (int)value);
        }

        /// <summary>How far a new manager has come: 1 after his first over, 2 after the first match of his club.</summary>
        public int FirstSteps
        {
            get => preferences.GetInt("ftue_step_number");
            set => preferences.SetInt("ftue_step_number", value);
        }

        /// <summary>He hasn't wanted to see the match in which others learn what a match is.</summary>
        public bool HasSkippedFinal
        {
            get => preferences.GetInt("has_skipped_final") == 1;
            set => preferences.SetInt("has_skipped_final", value ? 1 : 0);
        }

        /// <summary>His club was founded on this machine: who has come from another one knows his way.</summary>
        public bool HasFoundedHere
        {
            get => preferences.GetInt("is_old_user") == 1;
            set => preferences.SetInt("is_old_user", value ? 1 : 0);
        }

        /// <summary>He has joined a league, and isn't led there any more.</summary>
        public bool HasFoundLeague
        {
            get => preferences.GetInt("ftue_completed") == 1;
            set => preferences.SetInt("ftue_completed", value ? 1 : 0);
        }

        public bool HasPlayedLadder
        {
            get => preferences.GetInt("first_played_ladder_f5") == 1;
            set => preferences.SetInt("first_played_ladder_f5", value ? 1 : 0);
        }

        /// <summary>The Challenger Cup that home has shown him last; empty: none yet.</summary>
        public string CupShown
        {
            get => preferences.GetString("live_ops_challenger_cup_popup_seen");
            set => preferences.SetString("live_ops_challenger_cup_popup_seen", value);
        }

        /// <summary>The figures of his players have just been opened to him.</summary>
        public bool ArePlayerStatsNew
        {
            get => preferences.GetInt("show_new_label_for_Player_Stats") == 1;
            set => preferences.SetInt("show_new_label_for_Player_Stats", value ? 1 : 0);
        }
    }
}
