namespace Vantrel.Core;

/// <summary>The maximum lengths of what managers write, in characters. Input fields accept no more, and the server refuses anything longer.</summary>
public static class TextLimits
{
    public const int ManagerName = 20, ClubName = 25, PlayerName = 20, StadiumName = 40, AllianceName = 30;

    public const int ProfileText = 60, Email = 200, PhoneNumber = 20, Motto = 140;

    /// <summary>Limits for text that only certain managers can read.</summary>
    public const int ChatMessage = 1000, AllianceMessage = 200, Challenge = 140, PlayNowMessage = 60;

    /// <summary>Limits for text that everybody can read.</summary>
    public const int PostTitle = 100, Post = 4000, ForumComment = 2000, Headline = 100, PressRelease = 2000;
}
