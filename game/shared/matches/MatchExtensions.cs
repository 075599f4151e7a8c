namespace Vantrel.Game;

/// <summary>
/// Provides the labels of buttons that open a match or its line-up, tells whether a match needs the manager's
/// attention, and chooses the colours of club names.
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

    extension(MatchSide side)
    {
        /// <summary>Returns the colour of the club's name: the manager's own club stands out, and a loser is paler.</summary>
        internal SKColor GetNameColor(int ownTeamId)
        {
            if (side.TeamId == ownTeamId)
                return Palette.Lime;
            return side.HasLost ? Palette.Muted : Palette.Text;
        }
    }
}
