/*
 * Supplies name data in the same form as for India: constants for shared first names, and one
 * People entry for each group whose names go together. A country can have several entries, so that
 * Pieter is followed by van Wyk and Sipho by Dlamini. Six Caribbean peoples differ only in their
 * last names and are built by CreateCaribbean, which fills in the rest. BengaliMuslim sets
 * WomensLastNames; the other entries leave it equal to LastNames. MuslimWomen and NepaliWomen also
 * serve entries for India.
 */
namespace Vantrel.Core;

// the peoples of all countries but India
partial class Peoples
{
    /// <summary>
    /// Six entries on four continents share these 25 names, from Australian to English, so a name
    /// that suits only one of the countries doesn't belong here. Irish has a list of its own.
    /// </summary>
    const string WesternWomen =
        "Alice,Amy,Beth,Charlotte,Chloe,Claire,Ella,Emily,Emma,Grace,Hannah,Holly,Jessica,Kate,Laura,Lucy,Megan,Molly,Nicole,Olivia,"
        + "Rachel,Rebecca,Sarah,Sophie,Zoe";
    /// <summary>
    /// Besides the entries below, Kashmiri and KeralaMuslim use this list. It has to stay a
    /// constant: C# does not define in which order the static fields of a class split over several
    /// files are initialised, so as a field it could still be null when those two are built.
    /// </summary>
    const string MuslimWomen =
        "Aisha,Amina,Ayesha,Bushra,Farah,Fatima,Hina,Khadija,Maryam,Nadia,Nargis,Rabia,Sadia,Saima,Samina,Sana,Shabnam,Yasmin,Zainab,Zara";
    /// <summary>
    /// Names are written without accents, as in Grainne and Roisin. This agrees with NameRules,
    /// whose pattern for managers takes no letters but A to Z in either case.
    /// </summary>
    const string IrishWomen =
        "Aisling,Aoife,Caoimhe,Ciara,Clodagh,Deirdre,Eimear,Fionnuala,Grainne,Maeve,Niamh,Orla,Roisin,"
        + "Saoirse,Sinead";
    /// <summary>
    /// For Sinhalese alone; SriLankanTamil and SriLankanMuslim write out their own names, so Dilini
    /// is not followed by Nadarajah.
    /// </summary>
    const string SinhaleseWomen =
        "Anoma,Chathurika,Dilini,Dinusha,Hasini,Ishara,Kumari,Madhavi,Nadeesha,Nilmini,Sachini,Sandamali,"
        + "Thilini,Udeshika,Wasana";
    /// <summary>
    /// Reaches the entries only through CreateCaribbean. IndoCaribbean does not go that way and has
    /// women's names of its own.
    /// </summary>
    const string CaribbeanWomen =
        "Alicia,Camille,Candace,Danielle,Gabrielle,Jada,Janelle,Keisha,Latoya,Marsha,Natasha,Renee,Shanice,Tamika,Tanya";
    /// <summary>
    /// Goes to Xhosa, Zulu and Ndebele. Despite the broad name it doesn't suit every African entry:
    /// Sotho and Tswana take SothoWomen, and Shona has its own list.
    /// </summary>
    const string AfricanWomen = "Busisiwe,Lindiwe,Nomsa,Nomvula,Thandeka,Thandi,Zanele";
    /// <summary>
    /// Shared by Sotho and Tswana, whose men have separate lists that overlap in Kabelo and
    /// Thabang.
    /// </summary>
    const string SothoWomen = "Boitumelo,Dineo,Lerato,Naledi,Palesa,Refilwe";
    /// <summary>
    /// Used by Nepali and, among the peoples of India, by Gorkha. As that use lies in another file,
    /// this should remain a constant, for the same reason as MuslimWomen.
    /// </summary>
    const string NepaliWomen =
        "Anju,Binita,Indu,Kabita,Karuna,Manisha,Nisha,Puja,Rubina,Sabnam,Sangita,Sarita,Sita,Sunita,Yashoda";

    /// <summary>
    /// The last names are of several origins, with Georgiou, Haddad and Rossi next to Smith, and
    /// all of them share one list of first names. The complexion is MostlyFair, as for English,
    /// where NewZealander has Fair.
    /// </summary>
    static readonly People Australian = new(
        Complexion.MostlyFair,
        Men: "Aaron,Adam,Aidan,Angus,Archie,Ashton,Beau,Ben,Blake,Brodie,Callum,Cameron,Charlie,Connor,Cooper,Daniel,Darcy,"
            + "Dylan,Ethan,Finn,Harrison,Hayden,Hugh,Jack,Jackson,Jake,Jarrod,Jayden,Joel,Josh,Kane,Lachlan,Liam,Luke,Mason,"
            + "Max,Mitchell,Nathan,Noah,Oliver,Riley,Ryan,Sam,Sean,Toby,Xavier,Zac",
        WesternWomen,
        LastNames: "Anderson,Baker,Barnes,Bennett,Boyce,Brown,Burke,Butler,Campbell,Carter,Chapman,Collins,Dawson,Doyle,Edwards,"
            + "Fletcher,Fraser,Georgiou,Gibson,Haddad,Hall,Harvey,Hopkins,Howard,Jenkins,Jones,Kelly,Khoury,Knight,"
            + "Lawson,McDonald,Murray,Nolan,Novak,Pappas,Pearce,Porter,Reid,Romano,Rossi,Russo,Schultz,Sheehan,Smith,Sullivan,"
            + "Taylor,Thompson,Turner,Walsh,Webb,Williams,Wilson"
    );
    /// <summary>
    /// Kept apart from Australian so that Arjun is followed by Sharma or Perera and not by
    /// Thompson. A name meant for both groups, such as Ryan, has to be in both entries.
    /// </summary>
    static readonly People AsianAustralian = new(
        Complexion.Brown,
        Men: "Arjun,Dilan,Jason,Kavin,Nathan,Nikhil,Rahul,Ravi,Ryan,Sanjay,Shaun",
        Women: "",
        LastNames: "Dhillon,Fernando,Gill,Kumar,Patel,Perera,Sharma,Silva,Singh"
    );

    /// <summary>
    /// Scott is a first and a last name here, so a pairing can give Scott Scott.
    /// </summary>
    static readonly People NewZealander = new(
        Complexion.Fair,
        Men: "Adam,Aiden,Alex,Ben,Blake,Caleb,Cam,Cole,Connor,Corey,Daniel,Finn,Hamish,Harry,Henry,Hunter,Jack,Jacob,Jake,James,"
            + "Jayden,Josh,Kyle,Lachlan,Liam,Logan,Luke,Matt,Max,Michael,Mitch,Noah,Oliver,Reece,Rhys,Ryan,Sam,Scott,Sean,Tim,"
            + "Tom,Tyler,Will,Zac",
        WesternWomen,
        LastNames: "Allan,Anderson,Barclay,Bates,Brown,Bruce,Cameron,Campbell,Carter,Clark,Cunningham,Ellis,Fletcher,Gibson,Guthrie,"
            + "Hamilton,Harris,Hay,Ingram,Jamieson,McClure,McKenzie,McLeod,Morrison,Muir,Patterson,Reid,Robertson,Rutherford,"
            + "Scott,Sinclair,Smith,Stewart,Taylor,Thompson,Walker,Wheeler,Williams,Wilson,Young"
    );
    /// <summary>
    /// The 12 men's names and 11 last names allow 132 combinations, the 5 women's names 55.
    /// </summary>
    static readonly People Maori = new(
        Complexion.LightBrown,
        Men: "Hemi,Kahu,Kauri,Matiu,Mikaere,Nikau,Rangi,Rawiri,Tai,Tama,Tane,Wiremu",
        Women: "Aroha,Hana,Kiri,Mere,Ngaire",
        LastNames: "Henare,Hohepa,Kereama,Ngata,Paraone,Parata,Pomare,Rangihuna,Tamati,Waaka,Wihongi"
    );
    /// <summary>
    /// The 7 first names and 4 last names make 28 combinations, far fewer than for the other New
    /// Zealanders, so names repeat sooner.
    /// </summary>
    static readonly People Pasifika = new(
        Complexion.Brown,
        Men: "Isaac,Jonah,Malakai,Samuel,Sione,Tavita,Tevita",
        Women: "",
        LastNames: "Faleolo,Leota,Taufa,Tuala"
    );
    /// <summary>
    /// Shares Kumar, Patel, Sharma and Singh with AsianAustralian, but the entries are independent:
    /// Chand and Prasad occur only here, Dhillon and Perera only there.
    /// </summary>
    static readonly People AsianNewZealander = new(
        Complexion.Brown,
        Men: "Ajay,Arjun,Jay,Nikhil,Ravi,Rohan,Sanjay,Vikram,Yash",
        Women: "",
        LastNames: "Chand,Kumar,Patel,Prasad,Sharma,Singh"
    );

    /// <summary>
    /// Pakistan is divided into five entries, down to Baloch, which keep names such as Warraich,
    /// Afridi, Soomro, Siddiqui and Bugti apart. Most of the men's first names could come from more
    /// than one of them, so it is mainly the last name that shows the group.
    /// </summary>
    static readonly People PakistaniPunjabi = new(
        Complexion.Brown,
        Men: "Aamer,Abdullah,Adnan,Ahsan,Ali,Asad,Atif,Awais,Azhar,Bilal,Danish,Fahad,Faisal,Fawad,Furqan,Hamza,Haris,Hasan,Haseeb,"
            + "Imran,Irfan,Junaid,Kashif,Khurram,Mohsin,Mubashir,Musa,Nabeel,Naeem,Nauman,Omair,Qasim,Rizwan,Saad,Salman,Shahzaib,"
            + "Shoaib,Tariq,Usama,Waqas,Zeeshan",
        MuslimWomen,
        LastNames: "Abbas,Ahmed,Akhtar,Akram,Anwar,Arshad,Ashraf,Aslam,Aziz,Baig,Bhatti,Butt,Chaudhry,Cheema,Ghauri,Haider,Hussain,"
            + "Iqbal,Jamal,Javed,Khokhar,Latif,Mahmood,Malik,Masood,Mirza,Mughal,Nawaz,Qureshi,Rafiq,Raza,Riaz,Saeed,Shafiq,"
            + "Sheikh,Sohail,Tanvir,Warraich,Yousaf"
    );
    /// <summary>
    /// Mohmand and Shinwari are in Afghan too. Names that cross the border are written into both
    /// entries, because neither refers to the other.
    /// </summary>
    static readonly People Pashtun = new(
        Complexion.LightBrown,
        Men: "Adnan,Arshad,Asad,Bilal,Fahad,Haris,Ihsan,Imran,Irfan,Israr,Junaid,Khalid,Noman,Rizwan,Sajid,Salman,Sohail,Usman,Waqar,"
            + "Yasir,Zubair",
        MuslimWomen,
        LastNames: "Afridi,Bangash,Khan,Khattak,Marwat,Mohmand,Orakzai,Shinwari,Wazir,Yousafzai"
    );
    /// <summary>
    /// Spells Shaikh where PakistaniPunjabi and Kashmiri have Sheikh, so the two count as different
    /// last names.
    /// </summary>
    static readonly People Sindhi = new(
        Complexion.Brown,
        Men: "Aamir,Ali,Asad,Danish,Faheem,Kashif,Mansoor,Nadeem,Sajjad,Waqar,Zahid",
        MuslimWomen,
        LastNames: "Abro,Chandio,Jatoi,Junejo,Khoso,Laghari,Memon,Panhwar,Shaikh,Soomro"
    );
    /// <summary>
    /// Ahmed, Baig, Hussain and Qureshi are in PakistaniPunjabi as well, with different first
    /// names: Talha Qureshi can come only from here.
    /// </summary>
    static readonly People Karachiite = new(
        Complexion.Brown,
        Men: "Adeel,Ahsan,Ali,Danish,Faraz,Fawad,Hasan,Kamran,Kashif,Noman,Saad,Shahzaib,Shahrukh,Talha,Umair",
        MuslimWomen,
        LastNames: "Ahmed,Alvi,Ansari,Baig,Farooqui,Hashmi,Hussain,Khan,Naqvi,Qureshi,Rizvi,Siddiqui,Zaidi"
    );
    /// <summary>
    /// Javed is a first name here and a last name in PakistaniPunjabi, so moving names between the
    /// two entries needs care.
    /// </summary>
    static readonly People Baloch = new(
        Complexion.Brown,
        Men: "Asad,Bilal,Hamid,Jahanzaib,Javed,Murad,Naseer,Sanaullah,Shahdad,Zahid",
        Women: "",
        LastNames: "Baloch,Bugti,Marri,Mengal,Raisani,Rind"
    );

    /// <summary>
    /// Women have last names of their own here. The initializer runs after the constructor and
    /// replaces the default, which is LastNames. Farhana can thus be followed by Akter or Begum,
    /// but not by Hossain; Chowdhury, Islam and Rahman are in both lists. A last name meant for men
    /// and women must be added twice.
    /// </summary>
    static readonly People BengaliMuslim = new(
        Complexion.Brown,
        Men: "Afif,Alauddin,Anamul,Arafat,Ariful,Ashraful,Habib,Hasan,Imrul,Junaid,Kamrul,Khaled,Mahedi,Mahmudul,"
            + "Mominul,Munim,Nahid,Naeem,Nasir,Nazmul,Nurul,Parvez,Rakibul,Rishad,Rubel,Sabbir,Saifuddin,Sayed,"
            + "Shahadat,Shamim,Shoriful,Taher,Tanvir,Towhid,Yasir,Zakir",
        Women: "Afsana,Ayesha,Bushra,Farhana,Fatema,Khadija,Nusrat,Rabeya,Sadia,Salma,Shabnam,Sharmin,Sumaiya,Yasmin",
        LastNames: "Ahmed,Akand,Alam,Ali,Amin,Bhuiyan,Chowdhury,Faruque,Haque,Hasan,Hossain,Huda,Iqbal,Islam,Kabir,Karim,Khan,"
            + "Mahmud,Mia,Molla,Morshed,Mridha,Patwary,Rahman,Rana,Reza,Sheikh,Siddique,Sikder,Talukder,Uddin,Zaman"
    )
    {
        WomensLastNames = "Akter,Begum,Chowdhury,Ferdousi,Islam,Jahan,Khatun,Rahman,Sultana",
    };
    /// <summary>
    /// The four women's names are all in EasternIndianWomen but are repeated here, so changes to
    /// that constant do not reach this entry.
    /// </summary>
    static readonly People BengaliHindu = new(
        Complexion.Brown,
        Men: "Alok,Amit,Avishek,Sanjay,Soumen,Sumon,Uttam",
        Women: "Aparna,Mousumi,Sharmila,Sudeshna",
        LastNames: "Biswas,Das,Dey,Roy,Sarkar"
    );

    /// <summary>
    /// Farid and Fareed are both listed, so this name has two chances where others have one if
    /// entries are picked evenly.
    /// </summary>
    static readonly People Afghan = new(
        Complexion.LightBrown,
        Men: "Afsar,Aftab,Ahmad,Amir,Asghar,Bahir,Bilal,Darwish,Dawlat,Ehsanullah,Farid,Fareed,Hamid,Hashmat,Hazrat,"
            + "Ibrahim,Ihsan,Ijaz,Ikram,Imran,Javed,Kamran,Karim,Khalil,Mirwais,Mohibullah,Munir,Nasir,Naveed,Nijat,Noor,Qais,"
            + "Rahmat,Riaz,Samiullah,Sediq,Shahid,Usman,Wafadar,Waqar,Yamin,Zahir,Zia",
        Women: "",
        LastNames: "Achakzai,Ahmadi,Ahmadzai,Akbari,Alam,Amiri,Arman,Atal,Azizi,Barakzai,Daulatzai,Ghani,Ghazanfar,Habibi,Hamdard,"
            + "Hassan,Hotak,Ibrahimi,Jamal,Kamal,Kharoti,Khan,Malikzai,Mangal,Mohmand,Naseri,Niazi,Noori,Omarzai,Popal,Qaderi,"
            + "Rahimi,Rahmani,Safi,Sahak,Shah,Sherzad,Shinwari,Stanikzai,Tarakhil,Wardak,Zadran,Zazai,Zurmati"
    );

    /// <summary>
    /// These 41 names serve six peoples from different islands and Guyana. One that is typical of a
    /// single island would turn up in all of them.
    /// </summary>
    const string CaribbeanMen =
        "Akeem,Andre,Anthony,Brandon,Carlos,Chadwick,Curtis,Damion,Darren,Delroy,Devon,Dexter,Dominic,Dwayne,Fabian,Garfield,"
        + "Glenroy,Jason,Javon,Jermaine,Jerome,Justin,Kendall,Keon,Kerwin,Kevin,Kieran,Kirk,Kurt,Leroy,Marlon,Marvin,Miguel,"
        + "Nicholas,Omar,Ricardo,Sheldon,Sherwin,Tevin,Troy,Tyrone";

    /// <summary>
    /// CreateCaribbean adds Complexion.Dark, CaribbeanMen and CaribbeanWomen to this list, so
    /// Kerwin Holder and Keisha Holder are both possible.
    /// </summary>
    static readonly People Barbadian = CreateCaribbean(
        "Alleyne,Boyce,Braithwaite,Drakes,Gittens,Greaves,Griffith,Hinds,Holder,Layne,Mayers,Nurse,Reifer,Springer"
    );
    /// <summary>
    /// With the 41 names in CaribbeanMen, these 16 last names allow 656 combinations for men.
    /// </summary>
    static readonly People Jamaican = CreateCaribbean(
        "Bailey,Blackwood,Brown,Campbell,Clarke,Cottrell,Crawford,Gordon,Grant,McCarthy,Palmer,Powell,Reid,Rowe,Sinclair,Williams"
    );
    /// <summary>
    /// Persaud and Ramnarine are missing here because they belong with the first names in
    /// IndoCaribbean; added to this list, they would follow names such as Delroy.
    /// </summary>
    static readonly People Guyanese = CreateCaribbean(
        "Adams,Barnwell,Beaton,Crandon,Harper,Johnson,Joseph,Paul,Sampson,Thomas"
    );
    /// <summary>
    /// Six of the thirteen last names, such as Baptiste and Pierre, are in WindwardIslander too. As
    /// the first names are the same for both, a full name often fits either.
    /// </summary>
    static readonly People Trinidadian = CreateCaribbean(
        "Alexander,Baptiste,Charles,James,Joseph,King,Lewis,Phillip,Pierre,Richards,Simmons,Thomas,Williams"
    );
    /// <summary>
    /// Has Browne with an e, while Jamaican has Brown. Both spellings are meant as they stand in
    /// their lists and count as different names.
    /// </summary>
    static readonly People WindwardIslander = CreateCaribbean(
        "Alexander,Baptiste,Browne,Charles,Etienne,Francis,Joseph,Ollivierre,Phillip,Pierre,Samuel,Shillingford,Warrican"
    );
    /// <summary>
    /// Takes the same first names as the entries above, so only last names such as Liburd and
    /// Willett set these players apart.
    /// </summary>
    static readonly People LeewardIslander = CreateCaribbean(
        "Archibald,Benjamin,Carty,Connor,Cornwall,Francis,Hanley,Hodge,Jeffers,Joseph,Liburd,Rogers,Willett"
    );
    /// <summary>
    /// Calls the constructor directly, because CreateCaribbean would give these last names the
    /// wrong complexion and first names.
    /// </summary>
    static readonly People IndoCaribbean = new(
        Complexion.Brown,
        Men: "Anil,Avinash,Kavesh,Navin,Rajendra,Ramesh,Ravindra,Rishi,Suresh,Vishnu",
        Women: "Anjali,Indra,Kavita,Priya,Sunita",
        LastNames: "Budhram,Emrit,Maharaj,Persaud,Ramdin,Rampersad,Ramnarine,Singh"
    );

    /// <summary>
    /// Keeps what the six entries have in common in one place. The field initializers above can
    /// call it, since a static method needs no instance and the place of its declaration doesn't
    /// matter. It reads nothing but constants and its argument, so it does not depend on fields
    /// that may not be initialised yet.
    /// </summary>
    static People CreateCaribbean(string lastNames) => new(Complexion.Dark, CaribbeanMen, CaribbeanWomen, lastNames);

    /// <summary>
    /// Shares its women's names with Zulu and Ndebele, so for a woman only the last name, such as
    /// Sipamla or Cele, shows the people.
    /// </summary>
    static readonly People Xhosa = new(
        Complexion.Dark,
        Men: "Andile,Khaya,Lutho,Luvuyo,Lwazi,Mihlali,Sinethemba,Siya,Siyabonga,Thando,Vuyani,Xolani",
        AfricanWomen,
        LastNames: "Gqamane,Magala,Makwetu,Matiwane,Mnyaka,Nkwinti,Ntlabati,Qeshile,Sipamla,Sokupa"
    );
    /// <summary>
    /// Sithole is a Shona last name here as well, and Khumalo is in Ndebele, so neither points to
    /// one people alone.
    /// </summary>
    static readonly People Zulu = new(
        Complexion.Dark,
        Men: "Bongani,Mandla,Mthokozisi,Njabulo,Nkosinathi,Sanele,Sibusiso,Sifiso,Sipho,Themba,Thulani,Vusi",
        AfricanWomen,
        LastNames: "Buthelezi,Cele,Dlamini,Khumalo,Khoza,Mbatha,Mkhize,Mthembu,Ngcobo,Ngubane,Nkosi,Radebe,Shabalala,Sithole,Tshabalala,Zondo,Zungu"
    );
    /// <summary>
    /// Mpho is in Venda too. Men's names are listed separately for each people, so removing one
    /// here leaves it there.
    /// </summary>
    static readonly People Sotho = new(
        Complexion.Dark,
        Men: "Kabelo,Karabo,Lebohang,Mpho,Neo,Teboho,Thabang,Thabiso,Thabo,Tshepo",
        SothoWomen,
        LastNames: "Mofokeng,Mokoena,Moleleki,Moloi,Motaung,Motloung,Mphahlele"
    );
    /// <summary>
    /// Has its own men's and last names, but SothoWomen ties it to Sotho: Naledi can be followed by
    /// Modise here and by Mokoena there.
    /// </summary>
    static readonly People Tswana = new(
        Complexion.Dark,
        Men: "Kabelo,Kagiso,Katlego,Kgosi,Obakeng,Tebogo,Thabang,Tumelo",
        SothoWomen,
        LastNames: "Letsholo,Modise,Moeng,Mogale,Molefe,Moroka,Mothibi,Seleka"
    );
    static readonly People Venda = new(
        Complexion.Dark,
        Men: "Fhatuwani,Mpho,Mulalo,Ndivhuwo,Rendani,Rofhiwa,Thendo",
        Women: "",
        LastNames: "Mudau,Mulaudzi,Munyai,Netshitenzhe,Ramovha,Tshivhase"
    );
    static readonly People Tsonga = new(
        Complexion.Dark,
        Men: "Amukelani,Hlulani,Nyiko,Rhulani,Tinyiko,Vukosi",
        Women: "",
        LastNames: "Baloyi,Chauke,Hlungwani,Mabunda,Maluleke,Mathebula,Rikhotso"
    );
    /// <summary>
    /// Some last names consist of several words and begin with a small letter, as in van der Merwe.
    /// Only the comma separates names, so code that splits at spaces or capitalises first letters
    /// would spoil them.
    /// </summary>
    static readonly People Afrikaner = new(
        Complexion.Fair,
        Men: "Christiaan,Danie,Dewald,Francois,Gerhard,Hannes,Heinrich,Hendrik,Jaco,Jacques,Jan,Johan,Kobus,Marco,Morne,Pieter,Riaan,"
            + "Ruan,Stefan,Tiaan,Wihan,Willem",
        Women: "Annelie,Elize,Karien,Liezl,Mariaan,Riana",
        LastNames: "Barnard,Bosch,Botha,Coetzee,Erasmus,Fourie,Joubert,Kruger,Louw,Malan,Meyer,Nel,Pretorius,Smit,Snyman,Steyn,"
            + "Swanepoel,Theron,Venter,Viljoen,du Toit,van Wyk,van Zyl,van der Merwe"
    );
    /// <summary>
    /// Separate from Afrikaner, so that Warren is followed by Marshall and not by Swanepoel. The
    /// women come from WesternWomen, while Afrikaner has names of its own.
    /// </summary>
    static readonly People EnglishSouthAfrican = new(
        Complexion.Fair,
        Men: "Andrew,Brandon,Daniel,David,Dean,Grant,Jason,Keith,Kyle,Matthew,Michael,Neil,Ryan,Sean,Shaun,Warren",
        WesternWomen,
        LastNames: "Baker,Bennett,Carter,Edwards,Gibson,Harris,Jackson,Marshall,Miller,Palmer,Roberts,Smith,Thompson,Walker,Wright"
    );
    /// <summary>
    /// Women's names come from the same constant as for EnglishSouthAfrican, so Emma can be
    /// followed by Arendse here and by Marshall there.
    /// </summary>
    static readonly People Capetonian = new(
        Complexion.LightBrown,
        Men: "Ashwin,Bjorn,Brandon,Dane,Donovan,Gavin,Jerome,Jason,Lyle,Marlon,Ricardo,Shaun",
        WesternWomen,
        LastNames: "Adams,Arendse,Cloete,Daniels,Davids,Fortuin,Hendricks,Jacobs,Julies,Petersen,Swartz,Williams"
    );
    /// <summary>
    /// The 4 last names allow 28 combinations with the 7 men's names and 80 with the 20 names in
    /// MuslimWomen.
    /// </summary>
    static readonly People CapeMuslim = new(
        Complexion.LightBrown,
        Men: "Imraan,Nizaam,Riyaad,Shakeel,Yaseen,Yusuf,Zubayr",
        MuslimWomen,
        LastNames: "Abrahams,Gamieldien,Salie,Samsodien"
    );
    /// <summary>
    /// Anjali, Kavita, Nisha and Priya are all in NorthIndianWomen. Writing them out keeps the
    /// choice to these four and independent of changes for India.
    /// </summary>
    static readonly People IndianSouthAfrican = new(
        Complexion.Brown,
        Men: "Dhiren,Kavish,Kiren,Nishan,Shivan,Rivaan,Yashvir",
        Women: "Anjali,Kavita,Nisha,Priya",
        LastNames: "Chetty,Govender,Moodley,Naicker,Naidoo,Padayachee,Pillay,Reddy"
    );

    /// <summary>
    /// Moyo is in Ndebele too, and Sithole in Zulu. The first names keep the peoples apart: Tatenda
    /// Moyo comes from here, Mthulisi Moyo from Ndebele.
    /// </summary>
    static readonly People Shona = new(
        Complexion.Dark,
        Men: "Anesu,Blessing,Brian,Chamu,Clive,Farai,Innocent,Kudakwashe,Kudzai,Munashe,Panashe,Prince,Simbarashe,Tadiwanashe,"
            + "Tafadzwa,Takudzwa,Tanaka,Tapiwa,Tatenda,Tawanda,Tendai,Tinashe,Tinotenda,Trust,Victor,Wellington",
        Women: "Chipo,Nyasha,Precious,Rudo,Tariro",
        LastNames: "Chari,Chikomo,Chikwanha,Chinyoka,Chisoro,Chiweshe,Garwe,Gumbo,Hove,Kaseke,Madziva,Makoni,Mandaza,Maposa,Maruma,"
            + "Mavuta,Moyo,Muchena,Mushonga,Mutasa,Mutumbami,Nyamhuri,Rusike,Shoko,Shumba,Sithole,Tsiga,Zhou,Zhuwao"
    );
    /// <summary>
    /// Six of the ten first names, among them Bongani and Sibusiso, are in Zulu as well, and both
    /// entries use AfricanWomen, so a change meant for both must be made to each list of men.
    /// </summary>
    static readonly People Ndebele = new(
        Complexion.Dark,
        Men: "Bongani,Mandla,Mthokozisi,Mthulisi,Njabulo,Nkosana,Sibusiso,Thabani,Thabo,Thulani",
        AfricanWomen,
        LastNames: "Dube,Gumede,Khumalo,Mlilo,Moyo,Mpofu,Ncube,Ndiweni,Ndlovu,Nkomo,Nyathi,Sibanda,Tshuma"
    );
    /// <summary>
    /// Bennett and Wright are in EnglishSouthAfrican too, and both entries take WesternWomen, so
    /// Sarah Bennett can come from either country.
    /// </summary>
    static readonly People WhiteZimbabwean = new(
        Complexion.Fair,
        Men: "Brad,Brendan,Carl,Craig,Dion,Gary,Graeme,Kevin,Luke,Nick,Ryan,Sean",
        WesternWomen,
        LastNames: "Barker,Bennett,Campbell,Curran,Davies,Duffy,Evans,Gilmour,Jarvis,Myers,Parker,Waller,Wright"
    );

    /// <summary>
    /// Thomas is in both lists, so Thomas Thomas can come up. English is MostlyFair, although
    /// BritishPakistani and BritishIndian have separate entries.
    /// </summary>
    static readonly People English = new(
        Complexion.MostlyFair,
        Men: "Adam,Alex,Alfie,Archie,Arthur,Ben,Callum,Charlie,Connor,Daniel,Dominic,Edward,Elliot,Freddie,"
            + "George,Harry,Harvey,Henry,Jack,Jacob,James,Jamie,Joe,Jonathan,Jordan,Joshua,Kieran,Lewis,Liam,"
            + "Louis,Luke,Matthew,Max,Michael,Nathan,Nick,Oliver,Reece,Robert,Ryan,Sam,Theo,Thomas,Toby,Will",
        WesternWomen,
        LastNames: "Allen,Armstrong,Ashworth,Atkinson,Bailey,Barker,Barrett,Bell,Booth,Bradley,Brooks,Brown,Burton,"
            + "Chapman,Clarke,Cook,Cooper,Cox,Davies,Dixon,Ellis,Evans,Fisher,Foster,Gardner,Gibbons,Green,Harris,"
            + "Harrison,Hill,Holmes,Hughes,Hunt,Jackson,Jones,Lawrence,Marsh,Mason,Matthews,Miller,Moore,Palmer,"
            + "Pearson,Price,Roberts,Robinson,Russell,Shaw,Simpson,Smith,Stevens,Taylor,Thomas,Walker,Ward,Watson,"
            + "Williams,Wilson,Wood,Wright"
    );

    /// <summary>
    /// A separate entry keeps Bilal with Hussain or Malik; added to English, the name could be
    /// followed by Ashworth.
    /// </summary>
    static readonly People BritishPakistani = new(
        Complexion.Brown,
        Men: "Aadil,Asad,Bilal,Faisal,Hamza,Haroon,Idris,Kashif,Naveed,Omar,Tariq,Usman,Yusuf,Zain",
        MuslimWomen,
        LastNames: "Ahmed,Akhtar,Ali,Aziz,Hussain,Iqbal,Khan,Mahmood,Malik,Mirza"
    );

    /// <summary>
    /// The women's names repeat four from NorthIndianWomen and don't follow changes to it. Last
    /// names such as Patel and Parmar are in Gujarati too, but with other men's names.
    /// </summary>
    static readonly People BritishIndian = new(
        Complexion.Brown,
        Men: "Amar,Arjun,Dev,Jay,Kishan,Nikhil,Rohan,Sunil",
        Women: "Anjali,Meera,Nisha,Priya",
        LastNames: "Desai,Mistry,Parmar,Patel,Shah,Sharma"
    );
    /// <summary>
    /// Apostrophes and inner capitals, as in O'Brien and McCarthy, are stored just as they are to
    /// be shown. Changing a name to lower case and capitalising its first letter would turn the
    /// latter into Mccarthy.
    /// </summary>
    static readonly People Irish = new(
        Complexion.Fair,
        Men: "Adam,Aidan,Aaron,Andrew,Barry,Brendan,Cathal,Cian,Ciaran,Cillian,Colm,Conor,Cormac,Craig,Daniel,"
            + "Dara,Darragh,David,Declan,Diarmuid,Donal,Eamon,Eoghan,Eoin,Fergus,Fionn,Gareth,Harry,Jack,James,"
            + "John,Kevin,Lorcan,Luke,Mark,Matthew,Michael,Neil,Niall,Oisin,Padraig,Patrick,Paul,Peter,Rory,"
            + "Ruairi,Seamus,Sean,Senan,Shane,Stephen,Tadhg",
        IrishWomen,
        LastNames: "Boyle,Brady,Burke,Byrne,Cahill,Carroll,Casey,Cassidy,Clarke,Collins,Connolly,Daly,Delany,Doheny,"
            + "Doherty,Doyle,Duffy,Dunne,Farrell,Fitzgerald,Flynn,Foley,Gallagher,Geraghty,Hayes,Healy,Higgins,"
            + "Kane,Kavanagh,Keane,Kearney,Kelly,Kennedy,Lynch,Maguire,McCarthy,McCollum,McGrath,Moran,Mulligan,"
            + "Murphy,Nolan,O'Brien,O'Connor,O'Neill,O'Reilly,O'Sullivan,Power,Quinn,Regan,Ryan,Sweeney,Thompson,"
            + "Walsh,Whelan"
    );
    /// <summary>
    /// Some last names are repeated, and the repeats carry weight: Fernando and Perera stand four
    /// times, Silva three times, Bandara and Kumara twice. In an even pick from the 49 entries,
    /// Fernando has a chance of 4 in 49, and Herath 1 in 49. Removing duplicates would make these
    /// names as rare as the others. The name de Silva is an entry of its own, with a space in it.
    /// </summary>
    static readonly People Sinhalese = new(
        Complexion.Brown,
        Men: "Akila,Amila,Ashan,Asitha,Avishka,Bhanuka,Chamika,Charith,Chathura,Danushka,Dasun,"
            + "Dhananjaya,Dilshan,Dinesh,Dushan,Eranga,Gayan,Hasitha,Isuru,Janith,Kasun,Kusal,Lahiru,"
            + "Lakshan,Lasith,Malinda,Minod,Nipun,Nuwan,Pathum,Prabath,Praveen,Roshen,Sadeera,Sahan,Shehan,"
            + "Suranga,Thisara,Upul,Vishwa",
        SinhaleseWomen,
        LastNames: "Abeysinghe,Amarasinghe,Bandara,Bandara,Chandrasena,Dassanayake,de Silva,Dias,Dissanayake,Ekanayake,"
            + "Fernando,Fernando,Fernando,Fernando,Fonseka,Gamage,Gunaratne,Gunasekara,Gunawardena,Herath,"
            + "Hettiarachchi,Jayasinghe,Jayasuriya,Jayawickrama,Karunaratne,Kulatunga,Kumara,Kumara,Liyanage,Mendis,"
            + "Nissanka,Pathirana,Peiris,Perera,Perera,Perera,Perera,Ranasinghe,Ratnayake,Samaraweera,Senanayake,Silva,"
            + "Silva,Silva,Siriwardana,Udawatte,Weerakoon,Wickramasinghe,Wijesinghe"
    );
    /// <summary>
    /// Does not reuse the entry Tamil for India, with which it shares only the last name Sivakumar.
    /// The 10 men's names and 10 last names allow 100 combinations.
    /// </summary>
    static readonly People SriLankanTamil = new(
        Complexion.Brown,
        Men: "Dinoshan,Kajan,Kapilan,Mathusan,Nirojan,Nishanthan,Pratheepan,Ragavan,Sajeevan,Vithushan",
        Women: "Abirami,Kavitha,Sinthuja,Tharshini",
        LastNames: "Arulampalam,Kanagaratnam,Kandiah,Mahendran,Nadarajah,Navaratnam,Selvarajah,Sivakumar,Sivalingam,Yogarajah"
    );
    /// <summary>
    /// Writes out Fathima, Rizna and Shifana in place of MuslimWomen, which has the spelling
    /// Fatima.
    /// </summary>
    static readonly People SriLankanMuslim = new(
        Complexion.Brown,
        Men: "Azhar,Fazil,Ifthikar,Imthiaz,Nazeer,Rizwan,Rushdi,Shiraz",
        Women: "Fathima,Rizna,Shifana",
        LastNames: "Cader,Careem,Farook,Hameed,Ismail,Lebbe,Marikar,Mohideen,Thassim"
    );
    /// <summary>
    /// Rai, Tamang and Thapa are in Gorkha as well, and NepaliWomen serves both, so Sita Thapa may
    /// be Nepali or Indian.
    /// </summary>
    static readonly People Nepali = new(
        Complexion.LightBrown,
        Men: "Aakash,Abinash,Amit,Anil,Arjun,Basant,Bhim,Bibek,Bikram,Binod,Bipin,Deepak,Dev,Dilip,Dipendra,"
            + "Gyanendra,Hari,Hemant,Ishan,Jitendra,Kamal,Karan,Kishore,Kushal,Lalit,Lokesh,Nandan,Naren,"
            + "Pawan,Pradeep,Prakash,Pratis,Rijan,Ritesh,Rohit,Sagar,Sandip,Santosh,Sharad,Subash,Sundeep,Surya,"
            + "Sushan,Yagya",
        NepaliWomen,
        LastNames: "Adhikari,Airee,Aryal,Basnet,Bhandari,Bhari,Bhatta,Bhattarai,Bhurtel,Bohara,Chand,Chaudhary,Dahal,"
            + "Dhakal,Dhamala,Gauchan,Ghimire,Gurung,Jha,Jora,Kami,Karki,Khadka,Khanal,Koirala,Lama,Limbu,Magar,"
            + "Mahat,Malla,Maharjan,Neupane,Pandey,Pariyar,Paudel,Pun,Rai,Rajbanshi,Rana,Regmi,Rijal,Sah,Sarraf,"
            + "Saud,Shahi,Sharma,Sherchan,Shrestha,Tamang,Thapa,Yadav"
    );
    /// <summary>
    /// Separate from Nepali so that Ansari does not follow Bikram. The 5 first names and 4 last
    /// names allow 20 combinations.
    /// </summary>
    static readonly People NepaliMuslim = new(
        Complexion.Brown,
        Men: "Aarif,Aasif,Basir,Mohammad,Shahab",
        Women: "",
        LastNames: "Ansari,Khan,Miya,Siddiqui"
    );
}
