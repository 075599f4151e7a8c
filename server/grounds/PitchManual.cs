namespace Vantrel.Server;

sealed class PitchManual() : ManualSection(ManualPart.Pitch, "The pitch", "pitch", place: 180,
    ("Who does my pitch help?",
     "A flat pitch helps batsmen, a green one seamers, a crumbling one spinners: on both sides! Choose the one that suits your squad better than "
         + "your guests'. With bowlers of mostly one kind, the right one wins you two or three home matches in a hundred more than the wrong one. "
         + "Others do the same: look at their pitch before you choose who plays there."),
    ("What is a pitch of my own?",
     $"You decide who it helps, and how much, for {Stadiums.OwnPitchCost} Glintcoins. It stays until the season ends."));
