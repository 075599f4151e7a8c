/*
 * Gives each sound a name and maps that name to the method that makes it. The map holds methods
 * and not clips, so loading this class synthesizes nothing; the work is done when a caller invokes
 * an entry. Nothing here keeps the result, so each call builds the clip again, and a caller that
 * plays a sound often should hold on to it.
 */
namespace Vantrel.Game;

/// <summary>
/// All that the game can play, by name. Single sounds are made to be played at full volume beside music at its usual
/// 0.15.
/// </summary>
public static class Sounds
{
    /// <summary>
    /// These are constants, so other assemblies compile the text in and must be rebuilt when a
    /// value changes.
    /// </summary>
    public const string
        Click = "click", Back = "back", Error = "error", Chime = "chime", CountdownTick = "countdownTick", WheelTick = "wheelTick",
        Coin = "coin", Coins = "coins", LevelUp = "levelUp", KitOpening = "kitOpening", Victory = "victory",
        BatSoft = "batSoft", BatHit = "batHit", BatHard = "batHard", BallTip = "ballTip", Stumps = "stumps",
        BowlerWhoosh = "bowlerWhoosh", BatsmanWhoosh = "batsmanWhoosh", CameraFlash = "cameraFlash",
        CheerForFour = "cheerForFour", CheerForSix = "cheerForSix", CheerForWicket = "cheerForWicket", Groan = "groan";

    /// <summary>To be played as ambience.</summary>
    public const string Crowd = "crowd";

    /// <summary>To be played as music.</summary>
    public const string PagesMusic = "pagesMusic", MatchMusic = "matchMusic";

    /// <summary>
    /// A new sound needs both a name above and an entry here; with the name alone, looking it up
    /// throws KeyNotFoundException. Two entries with the same key wouldn't fail, as the later one
    /// silently replaces the earlier.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, Func<Clip>> All = new Dictionary<string, Func<Clip>>
    {
        [Click] = InterfaceSounds.Click,
        [Back] = InterfaceSounds.Back,
        [Error] = InterfaceSounds.Error,
        [Chime] = InterfaceSounds.Chime,
        [CountdownTick] = InterfaceSounds.CountdownTick,
        [WheelTick] = InterfaceSounds.WheelTick,
        [Coin] = RewardSounds.Coin,
        [Coins] = RewardSounds.Coins,
        [LevelUp] = RewardSounds.LevelUp,
        [KitOpening] = RewardSounds.KitOpening,
        [Victory] = RewardSounds.Victory,
        [BatSoft] = CricketSounds.BatSoft,
        [BatHit] = CricketSounds.BatHit,
        [BatHard] = CricketSounds.BatHard,
        [BallTip] = CricketSounds.BallTip,
        [Stumps] = CricketSounds.Stumps,
        [BowlerWhoosh] = CricketSounds.BowlerWhoosh,
        [BatsmanWhoosh] = CricketSounds.BatsmanWhoosh,
        [CameraFlash] = CricketSounds.CameraFlash,
        [CheerForFour] = CrowdSounds.CheerForFour,
        [CheerForSix] = CrowdSounds.CheerForSix,
        [CheerForWicket] = CrowdSounds.CheerForWicket,
        [Groan] = CrowdSounds.Groan,
        [Crowd] = CrowdSounds.Murmur,
        [PagesMusic] = Music.Pages,
        [MatchMusic] = Music.Match,
    };
}
