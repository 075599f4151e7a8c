namespace Vantrel.Core;

/// <summary>
/// The preferences that several parts of the game use, as properties: <c>Game.Preferences.AuthToken</c>. If only one
/// class needs a preference, that class reads and writes it by its key.
/// </summary>
public static class SharedPreferences
{
    extension(IPreferences preferences)
    {
        /// <summary>The token that identifies the manager to the server. Null if nobody is signed in.</summary>
        public string? AuthToken
        {
            get => preferences.GetString("auth_token") is { Length: > 0 } token ? token : null;
            set
            {
                if (value == null)
                    preferences.DeleteKey("auth_token");
                else
                    preferences.SetString("auth_token", value);
            }
        }

        /// <summary>When the manager founded the club, in Unix time; 0 if they haven't yet.</summary>
        public long ClubFoundedAt
        {
            // read as an unsigned number, so that times after 2038 fit
            get => (uint)preferences.GetInt("team_creation_time");
            set => preferences.SetInt("team_creation_time", (int)value);
        }

        /// <summary>
        /// The progress of a new manager: 0 at the start, 1 after the first over, 2 after the first match of their
        /// club.
        /// </summary>
        public int TutorialProgress
        {
            get => preferences.GetInt("ftue_step_number");
            set => preferences.SetInt("ftue_step_number", value);
        }

        /// <summary>
        /// Whether the manager has skipped the over that they play in the tutorial. If so, the home page explains what
        /// a match is.
        /// </summary>
        public bool HasSkippedTutorialOver
        {
            get => preferences.GetInt("has_skipped_final") == 1;
            set => preferences.SetInt("has_skipped_final", value ? 1 : 0);
        }

        /// <summary>
        /// Whether the club was founded on this machine. Managers who founded their club on another machine need no
        /// introduction.
        /// </summary>
        public bool HasFoundedClubHere
        {
            get => preferences.GetInt("is_old_user") == 1;
            set => preferences.SetInt("is_old_user", value ? 1 : 0);
        }

        /// <summary>Whether the manager has joined a league. If not, the home page leads them to one.</summary>
        public bool HasJoinedLeague
        {
            get => preferences.GetInt("ftue_completed") == 1;
            set => preferences.SetInt("ftue_completed", value ? 1 : 0);
        }

        public bool HasPlayedLadder
        {
            get => preferences.GetInt("first_played_ladder_f5") == 1;
            set => preferences.SetInt("first_played_ladder_f5", value ? 1 : 0);
        }

        /// <summary>
        /// The icon ID of the last Challenger Cup that the home page announced, or empty if there was none.
        /// </summary>
        public string LastAnnouncedCup
        {
            get => preferences.GetString("live_ops_challenger_cup_popup_seen");
            set => preferences.SetString("live_ops_challenger_cup_popup_seen", value);
        }

        /// <summary>Whether the player statistics page has been unlocked, but not opened yet.</summary>
        public bool ArePlayerStatsNew
        {
            get => preferences.GetInt("show_new_label_for_Player_Stats") == 1;
            set => preferences.SetInt("show_new_label_for_Player_Stats", value ? 1 : 0);
        }
    }
}
