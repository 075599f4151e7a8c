namespace Vantrel.Server;

sealed class AllianceManual() : ManualSection(ManualTopic.Alliances, "Alliances", "alliances", place: 125,
    ("What is an alliance?",
     $"Up to {ClubRules.MaxAllianceMembers} managers who share a house: they lend each other players, talk, and grow together. A member's league match "
         + $"earns the alliance {Reputations.PointsPerMatch} points, a win {Reputations.PointsPerWin}."),
    ("What do I get out of it?",
     $"From alliance level {AllianceLevels.FirstLevels.Salaries}, part of your weekly salaries back, up to {AllianceLevels.SalaryRefund(AllianceLevels.Max)}%, "
         + $"and from level {AllianceLevels.FirstLevels.Sponsors} more from sponsors, up to {AllianceLevels.SponsorBonus(AllianceLevels.Max)}% of what the "
         + "league pays you. The money comes after every seven league matches."),
    ("How do I join one?",
     "Visit one with a free place: a dark window in its house. Its matches show how its squads play. If its door is open, or you were invited, "
         + "you're in at once; elsewhere the founders decide. You can join at any level. Where a friend of yours plays, a computer manager makes room "
         + "for you."),
    ("How do I found my own?",
     $"From level {Alliances.MinFounderLevel}, for {Alliances.FoundingPrice} Glintcoins. Friends without an alliance will hear of it, others will knock "
         + "at your door, and you decide who comes in. One member can help you lead."),
    ("How does lending work?",
     "Ask the others for a player, and say what he should be good at: a bowler helps most squads most. He plays for you for seven league matches. You pay "
         + "his salary, and can't sell, fire, rename or coach him. "
         + $"He can have up to {Loans.MaxStarsAboveMarket} stars more than your level. You can borrow one player at a time, and lend up to "
         + $"{Loans.MaxLent}. A player you don't field costs you nothing while he's away. Players at the academy or for sale can't go."),
    ("What is the series?",
     $"Squads of your alliance against those of others. A squad is three clubs, one each on a flat, a green and a crumbling pitch, "
     + "and the squad that wins two matches goes on. "
     + "Take a place on the first day. The semi-finals are decided when the next begins, the final a day later. Days when nobody plays don't count. "
     + "The alliance's computer managers take any places left."),
    ("What can I win in the series?",
     $"Each match you win earns {AllianceLevels.ReputationPerWin} reputation, and points for the alliance as in the league. "
     + $"When a squad wins its final, every member gets {Format.Money(AllianceLevels.SeriesPrize(1))}, from level "
     + $"{AllianceLevels.HigherPrizeLevel} on {Format.Money(AllianceLevels.SeriesPrize(AllianceLevels.HigherPrizeLevel))}."),
    ("Can I help another club in the series?",
     "Lend it a player good enough for its eleven, before the semi-finals or the final. "
     + $"He plays for it only in the series, and still for you in your league. You can lend {ClubRules.MaxLentPlayers}, and each club can have one. "
     + "If you play in a squad yourself, keep your best: your own match counts as much."),
    ("What happens if I leave?",
     "Your points are lost, and all borrowed players go home. You can come back after seven league matches. If your club moves to another server, you "
         + "leave your alliance behind, along with your friends."));
