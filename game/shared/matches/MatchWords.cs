namespace Vantrel.Game;

/// <summary>What can be done about a match, as all buttons say it, and when the manager shall be free for it.</summary>
public static class MatchWords
{
    /// <summary>Seconds.</summary>
    const int Soon = 30;

    extension(Match match)
    {
        public (string Text, Icon Icon) WayToLineup => match.HasSetLineup ? ("Line-up", Icon.CheckBold) : ("Set line-up", Icon.ClipboardList);

        public (string Text, Icon Icon) WayOn => match.IsLive ? ("Watch", Icon.Play) : match.WayToLineup;

        /// <summary>It begins any moment, or one of the league ends. Some match is nearly always on: in between, news has its turn.</summary>
        public bool IsAwaited(double timeLeft) => timeLeft < Soon && (!match.IsLive || match.IsOfLeague);
    }
}
