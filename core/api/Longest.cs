namespace Vantrel.Core;

/// <summary>How many letters managers can write. Fields take no more than that, and servers refuse what is longer.</summary>
public static class Longest
{
    public const int ManagerName = 20, ClubName = 25, PlayerName = 20, GroundName = 40, AllianceName = 30;

    /// <summary>What managers say of themselves.</summary>
    public const int ProfileText = 60, Email = 200, PhoneNumber = 20, Motto = 140;

    /// <summary>What they tell some others.</summary>
    public const int ChatMessage = 1000, WordToMembers = 200, Challenge = 140, PlayNow = 60;

    /// <summary>What everybody can read.</summary>
    public const int PostTitle = 100, Post = 4000, Answer = 2000, Headline = 100, PressRelease = 2000;
}
