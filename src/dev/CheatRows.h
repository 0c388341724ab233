#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "ui/UIItemBase.h"
#include "world/BallLook.h"

#include <functional>

struct SongData;
struct WeaponData;

/// A button with a name, in the workshop and on the start panel.
class CheatTile final : public UIItemBase {
public:
    Ref<Text> label;
    FIELDS(label)
};

/// A command with its description.
class CheatWord final : public UIItemBase {
public:
    Ref<Text> word, info;
    FIELDS(word, info)
};

/// A row with a number that developers can change.
class CheatValue final : public UIItemBase {
public:
    Ref<Text> label;
    Ref<TextField> field;
    Ref<Button> btnSet;
    FIELDS(label, field, btnSet)

    /// A number and its name. Takes a variable, or functions that read and write the number.
    struct Number {
        std::string_view name;
        std::function<double()> read;
        std::function<void(double)> write;

        template <class Value>
        Number(std::string_view valueName, Value& value)
            : name(valueName),
              read([&value] { return double(*value); }),
              write([&value](double number) { value = std::decay_t<decltype(*value)>(number); }) {}
        Number(std::string_view valueName, std::function<double()> reader, std::function<void(double)> writer)
            : name(valueName), read(std::move(reader)), write(std::move(writer)) {}
    };
    void Show(Number number);

private:
    void Set();

    std::optional<Number> shown;
};

class CheatSwitch final : public UIItemBase {
public:
    Ref<Text> label;
    Ref<Toggle> toggle;
    FIELDS(label, toggle)
};

/// A song, with buttons that unlock it and add stars and crowns.
class songInfo final : public UIItemBase {
public:
    Ref<Image> cover;
    Ref<Text> nameText, starText, crownText;
    Ref<Button> btnUnlock, btnStar, btnCrown;
    FIELDS(cover, nameText, starText, crownText, btnUnlock, btnStar, btnCrown)

    void Show(SongData& song);
    void Unlock();
    void AddStar();
    void AddCrown();

private:
    void Refresh();

    SongData* song = nullptr;
};

/// A ball that can be lent, with buttons that end its loan in ten seconds and add a watched video.
class equipInfo final : public UIItemBase {
public:
    Ref<BallModel> ball;
    Ref<Text> nameText, progressText;
    Ref<Button> btnTime, btnRecord;
    FIELDS(ball, nameText, progressText, btnTime, btnRecord)

    void Show(WeaponData& weapon);

private:
    void Refresh();
    void EndLoanSoon();
    void AddVideo();

    WeaponData* weapon = nullptr;
};
