namespace Vantrel.Core;

/// <summary>
/// The maximum lengths of what managers write, in characters. Input fields accept no more, and the server refuses
/// anything longer.
/// </summary>
public static class TextLimits
{
    public const int ManagerName = 20;
    public const int ClubName = 25;
    public const int PlayerName = 20;
    public const int StadiumName = 40;
    public const int AllianceName = 30;

    public const int ProfileText = 60;
    public const int Email = 200;
    public const int PhoneNumber = 20;
    public const int Motto = 140;

    /// <summary>Limits for text that only certain managers can read.</summary>
    public const int ChatMessage = 1000;
    public const int AllianceMessage = 200;
    public const int Challenge = 140;
    public const int PlayNowMessage = 60;

    /// <summary>Limits for text that everybody can read.</summary>
    public const int PostTitle = 100;
    public const int Post = 4000;
    public const int ForumComment = 2000;
    public const int Headline = 100;
    public const int PressRelease = 2000;
}
