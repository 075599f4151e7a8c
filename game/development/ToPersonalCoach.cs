/*
 * Addresses the personal coach page; if arguments are omitted, PlayerId is 0 and both flags are
 * off.
 */
namespace Vantrel.Game;

[Page("PersonalCoachPage", "Personal coach", Icon.AccountTie, Feature = Feature.PersonalCoach)]
[InMenu(MenuPart.Upgrade, 3, "MYTEAM_PERSONALCOACH_CLICKED", Sells = true)]
public sealed record ToPersonalCoach(int PlayerId = 0, bool FtueFlow = false, bool ShowVessiAfterFirstMatch = false) : Way;
