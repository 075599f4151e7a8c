namespace Vantrel.Game;

/// <summary>Tells what a place is for, and what opens it.</summary>
[Page("LockPage", "Locked", Icon.Lock)]
public sealed record ToLockPage(int Id = 0, string Title = "", string Content = "", string PageImage = "") : Way;
