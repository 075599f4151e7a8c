namespace Vantrel.Game;

/// <summary>The texts on all buttons that lead to a match or to its line-up, and when a match needs the manager's attention.</summary>
public static class MatchExtensions
{
    /// <summary>The seconds before a match begins or ends in which it needs the manager's attention.</summary>
    const int AttentionSeconds = 30;

    extension(Match match)
    {
        public (string Text, Icon Icon) LineupAction => match.HasSetLineup ? ("Line-up", Icon.CheckBold) : ("Set line-up", Icon.ClipboardList);

        public (string Text, Icon Icon) MainAction => match.IsLive ? ("Watch", Icon.Play) : match.LineupAction;

        /// <summary>
        /// Whether the match is about to begin, or is a league match about to end, so that no news should interrupt. Other live matches don't count,
        /// because there is nearly always one.
        /// </summary>
        public bool NeedsAttention(double timeLeft) => timeLeft < AttentionSeconds && (!match.IsLive || match.IsLeagueMatch);
    }
}
