namespace Vantrel.Core;

/// <summary>What <see cref="Match.status"/> can be.</summary>
public static class MatchStatus
{
    public const string Future = "FUTURE", Live = "LIVE", Ended = "ENDED";
}
