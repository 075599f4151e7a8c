namespace Vantrel.Server;

sealed class PitchManual() : ManualSection(ManualTopic.Pitch, "The pitch", "pitch", place: 180,
    ("Who does my pitch help?",
     "A flat pitch helps batsmen, a green one seamers, a crumbling one spinners: on both sides! Choose the one that suits your squad better than "
         + "your guests'. With bowlers of mostly one kind, the right one wins you about two home matches in a hundred more than the wrong one. "
         + "Others do the same: look at their pitch before you choose who plays there."),
    ("Is a new pitch worth its price?",
     $"It costs {Format.Money(Stadiums.BasePitchPrice)} in Division {Format.Roman(Pyramid.Divisions)}, and more the higher you play, where wins bring more "
         + "money and more fans. With bowlers of mostly one kind, that pays in time. With some of each, keep the pitch that you have."),
    ("What is a pitch of my own?",
     $"You decide who it helps, and how much, for {Quantity.Of(Stadiums.OwnPitchCost, "Glintcoin")}. It stays until the season ends, and wins "
         + "hardly more than the right one of the others."));
