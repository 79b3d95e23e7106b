/*
 * Lists the pet and recycle messages for the registry and defines the layout of their bodies. A
 * Fields method serves both directions: the Wire it gets either reads into the members or writes
 * them out, so the order and the width of the calls are the format itself. Swapping two calls or
 * choosing another list or text helper changes what the other side understands.
 */
#include "net/messages/Pet.h"

#include "net/Packets.h"

// Requests and responses are listed apart because a pair shares its number.
// PetEquippingStateResponse stands alone: no request has its number.
void RegisterPetMessages(PacketRegistry& registry) {
  registry.Requests<PetListingRequest, PetChangeStateRequest, PetGetStatusEffectRequest, PetMixRequest, PetSellRequest,
                    PetDrawAllFromShopRequest, PetEvolveRequest, PetDrawSpecialEventRequest, PetFeedRequest,
                    PetCaseCrystallizeRequest, PetCaseRestoreRequest, PetCaseListRequest, PetCaseGetStatusEffectRequest,
                    Recycle::RecycleGetInfoRequestPacket, Recycle::RecycleExchageItemForPointRequestPacket,
                    Recycle::RecycleExchagePointForItemRequestPacket>();
  registry.Responses<PetListingResponse, PetChangeStateResponse, PetGetStatusEffectResponse, PetMixResponse,
                     PetSellResponse, PetDrawAllFromShopResponse, PetEquippingStateResponse, PetEvolveResponse,
                     PetDrawSpecialEventResponse, PetFeedResponse, PetCaseCrystallizeResponse, PetCaseRestoreResponse,
                     PetCaseListResponse, PetCaseGetStatusEffectResponse, Recycle::RecycleGetInfoResponsePacket,
                     Recycle::RecycleExchageItemForPointResponsePacket,
                     Recycle::RecycleExchagePointForItemResponsePacket>();
}

void PetListingResponse::Fields(Wire& w) {
  for (auto& pet : w.list16(infoS)) {
    w.int64(pet.pet_uid);
    w.int32(pet.pet_no);
    w.boolean(pet.lock_flg);
    w.int16(pet.st_lv);
    w.int32(pet.st_exp);
    w.uint8(pet.taking_mode);
    w.int32(pet.taking_character_no);
  }
  // Later fields come as columns after the complete pet records, in the order of infoS. With three
  // pets, three name lists follow, then three crystal flags, then three more name lists. more() is
  // asked once per column, so a shorter message leaves whole columns at their defaults.
  auto each = [&](auto read) {
    if (w.more()) std::ranges::for_each(infoS, read);
  };
  each([&](auto& pet) {
    for (auto& name : w.list16(pet.taking_character_name)) w.typed1(name);
  });
  each([&](auto& pet) { w.boolean(pet.crystal_flg); });
  each([&](auto& pet) {
    for (auto& name : w.list16(pet.crystal_character_name)) w.typed2(name);
  });
}

void PetChangeStateRequest::Fields(Wire& w) {
  // 255 stands for no value. An empty taking_mode goes out as 255, and on reading 255 leaves the
  // member unset, while 2 sets it to 2.
  uint8_t mode = taking_mode.value_or(255);
  w.int64(pet_uid);
  w.boolOrNone(lock_flg);
  w.uint8(mode);
  if (w.reading() && mode != 255) taking_mode = mode;
}

void PetGetStatusEffectRequest::Fields(Wire& w) {
  w.int64(pet_uid);
  w.int32(pet_no);
  w.int16(pet_lv);
}

void PetGetStatusEffectResponse::Fields(Wire& w) {
  if (!w.present(info)) return;
  w.int32(info->add_hp, info->add_sp);
  // The fourth value is add_vit and the last five are 16 bits wide. PetCaseGetStatusEffectResponse
  // has add_int fourth and uses 32 bits throughout, so the two bodies cannot share code.
  w.int16(info->add_str, info->add_vit, info->add_int, info->add_men, info->add_dex);
}

void PetMixRequest::Fields(Wire& w) {
  w.int64(pet_uid);
  for (auto& uid : w.list8(cost_pet_uidS)) w.int64(uid);
  w.boolean(calc_only);
}

void PetMixResponse::Fields(Wire& w) {
  w.int32(result);
  w.boolean(critical_suc);
  w.uint16(after_lv);
  w.int32(gain_exp, cost_money);
}

void PetSellRequest::Fields(Wire& w) {
  for (auto& uid : w.list8(pet_uidS)) w.int64(uid);
}

void PetSellResponse::Fields(Wire& w) { w.int32(result, sum_price); }

void PetEquippingStateResponse::Fields(Wire& w) {
  w.seat(seatNo);
  w.int32(pet_no);
}

void PetEvolveRequest::Fields(Wire& w) { w.int64(pet_uid); }

void PetDrawSpecialEventRequest::Fields(Wire& w) { w.int32(pet_no); }

void PetFeedRequest::Fields(Wire& w) {
  w.int64(pet_uid);
  for (auto& item : w.list16(cost_itemS)) {
    w.int64(item.item_uid);
    w.int16(item.item_amount);
  }
}

void PetCaseCrystallizeRequest::Fields(Wire& w) { w.int64(pet_uid); }

void PetCaseRestoreRequest::Fields(Wire& w) { w.int64(pet_uid); }

void PetCaseListResponse::Fields(Wire& w) {
  w.uint16(capacity);
  // Here the pet_uid takes 32 bits, unlike the int64 calls for it in the other messages.
  for (auto& pet : w.list16(pet_case_infoS)) w.int32(pet.pet_uid, pet.pet_no);
}

void PetCaseGetStatusEffectResponse::Fields(Wire& w) {
  w.int32(info.add_hp, info.add_sp, info.add_str, info.add_int, info.add_vit, info.add_men, info.add_dex);
}

void Recycle::RecycleGetInfoResponsePacket::Fields(Wire& w) { w.int32(result, recyclePoint); }

void Recycle::RecycleExchageItemForPointRequestPacket::Fields(Wire& w) {
  for (auto& info : w.list8(infos)) {
    w.int64(info.itemUid);
    w.uint8(info.itemCount);
  }
}

void Recycle::RecycleExchagePointForItemRequestPacket::Fields(Wire& w) {
  w.int32(shopId);
  w.uint8(count);
}
