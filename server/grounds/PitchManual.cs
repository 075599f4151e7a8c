namespace Vantrel.Server;

sealed class PitchManual() : ManualSection(ManualTopic.Pitch, "The pitch", "pitch", place: 180,
    ("Who does my pitch help?",
     "A flat pitch helps batsmen, a green one seamers, a crumbling one spinners: on both sides! Choose the one that suits your squad better than "
         + "the visitors'. With mostly one kind of bowler, the right one wins you about two home matches in a hundred more than the wrong one. "
         + "Others do the same: look at their pitch before you choose who plays there."),
    ("Is a new pitch worth the price?",
     $"It costs {Format.Money(Stadiums.BasePitchPrice)} in Division {Format.Roman(Pyramid.Divisions)}, and more the higher you play, where wins earn more "
         + "money and more fans. With mostly one kind of bowler, it pays off in time. With some of each, keep the pitch you have."),
    ("Can I have my own pitch?",
     $"Yes: you decide who it helps, and how much, for {Quantity.Of(Stadiums.OwnPitchCost, "Glintcoin")}. It lasts until the season ends, but wins you "
         + "hardly more than the best of the others."));
