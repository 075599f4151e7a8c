/*
 * Addresses the elite academy page; both arguments are optional, and PlayerId is -1 if omitted.
 */
namespace Vantrel.Game;

[Page("EliteAcademyPage", "Elite academy", Icon.School, Feature = Feature.EliteAcademy)]
[InMenu(MenuPart.Upgrade, 4, "PLAYERS_EA_CLICKED")]
public sealed record ToEliteAcademy(int PlayerId = -1, bool IsFromProfilePage = false) : Way;
