namespace Vantrel.Game;

/// <summary>
/// Provides the labels of buttons that open a match or its line-up, and tells whether a match needs the manager's
/// attention.
/// </summary>
public static class MatchExtensions
{
    /// <summary>A match needs the manager's attention if it starts or ends in fewer seconds than this.</summary>
    const int AttentionSeconds = 30;

    extension(Match match)
    {
        public (string Text, Icon Icon) LineupAction =>
            match.HasSetLineup ? ("Line-up", Icon.CheckBold) : ("Set line-up", Icon.ClipboardList);

        public (string Text, Icon Icon) MainAction => match.IsLive ? ("Watch", Icon.Play) : match.LineupAction;

        /// <summary>
        /// Whether the match is about to start, or is a league match that is about to end. News shouldn't interrupt the
        /// manager at these moments. Other live matches don't count, because there is nearly always one.
        /// </summary>
        public bool NeedsAttention(double timeLeft) =>
            timeLeft < AttentionSeconds && (!match.IsLive || match.IsLeagueMatch);
    }
}
